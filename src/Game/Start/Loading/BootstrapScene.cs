using Harbinet.Account;
using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.Multiplayer;
using Harbinet.Sorvel.CloudMessages;

namespace Harbinet.App;

/// <summary>The first scene of every start. What it builds stays until the game restarts.</summary>
[Scene(Name)]
sealed class BootstrapScene : ISceneBuilder
{
    public const string Name = "Bootstrap";

    public void BuildScene(Scene scene)
    {
        var app = new SceneObject("App");
        app.AddComponent<DontDestroy>();
        app.AddComponent<EngineLoggerBehaviour>();
        app.AddComponent<ServiceLocator>();
        // These need a player, and are made when they are first asked for.
        app.AddComponent<ServiceRegistrar>(static it => it.services = Store.StoreServices.Providers());
        app.AddComponent<ServiceRegistrar>(it => (it.services, it.forceServiceCreation) = (Providers(app), true));
        AdServices.RegisterAttribution(app);
        app.AddComponent<PromiseTimerBehaviour>();
        app.AddComponent<AppRestarer>();
        app.AddComponent<NetworkOnlineChecker>();
        app.AddComponent<ConnectionChecker>();
        app.AddComponent<BackendSocketReachability>();

        new SceneObject("Start").AddComponent<ATTBootstrap>(static it => it.settings = new() { nextScene = TermsCheckScene.Name });
    }

    static object[] Providers(SceneObject app) =>
    [
        .. BackendServices.Providers(app),
        .. Social.SocialServices.Providers(),
        .. MultiplayerServices.Providers(),
        .. AccountServices.Providers(app),
        .. AdServices.Providers(),
        new HarbinetAnalyticsProvider(new ZivazoSafeTimeProvider()),
        new SorvelCloudMessagesService(),
        new Support.BugReport.MurvikTool(),
        new PhraseLocalizationAdapter(),
        new global::Zivazo.TimeProvider(),
    ];
}

/// <summary>Hands over to the check of the terms, which leads on to the loading screen.</summary>
public sealed class ZivazoBootStrap : Component
{
    public string fallBackPolicyId = "pelmora";
    public TermsAndConditions.Settings settings = new();

    protected override void OnStart()
    {
        var policyId = Application.Identifier.Split('.')[^1].ToLowerInvariant() is { Length: > 0 } own ? own : fallBackPolicyId;
        foreach (var translation in settings.translations)
            translation.policy = translation.policy.Replace("{0}", policyId);
        TermsAndConditions.Show(settings, this, null);
        // What every screen needs is made while the server thinks.
        SharedParts.Ensure();
    }
}
