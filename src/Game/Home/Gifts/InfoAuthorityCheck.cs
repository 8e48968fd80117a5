using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Home;

/// <summary>The info whose popup opens.</summary>
public sealed record InfoPopupContext(SerializationInfoConfigs Info) : ISceneContext;

/// <summary>
/// Shows the configured infos, each once on a device, and gifts, each once to an account. One comes to an entry,
/// and the next is fetched ahead.
/// </summary>
public sealed class InfoAuthorityCheck : Authority, IEntryPointHandler<EnterPanel>
{
    const string ppKey = "InfoBundleScene:";

    readonly HashSet<string> offeredGifts = [];
    LoadBundleSceneButton loadBundleSceneButtonComponent = null!;
    SerializationInfoConfigs? _infoConfig;
    string? _lastScene;

    public override float Priority =>
        CanShow(_infoConfig) && _infoConfig!.authorityPriority >= 1 ? _infoConfig.authorityPriority : AuthorityPriority.Info;

    public override bool CanWait => true;

    public static bool CanShow(SerializationInfoConfigs? info) =>
        info is not null && (!info.isGift && !info.requireStore || Services.GetIfExists<ISorvelPurchasing>() is { Ready: true });

    public static void SetShow(SerializationInfoConfigs info) => Preferences.SetInt(KeyOf(info), 1);

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (_infoConfig is not { } info || !CanShow(info))
            return AuthorityDirective.Continue;
        (_lastScene, _infoConfig) = (info.assetBundleScenePath, null);
        loadBundleSceneButtonComponent.Context = new InfoPopupContext(info);
        loadBundleSceneButtonComponent.EnqueuePreLoadedScene();
        // Closing the game on a gift must not lose it: at the next start the server tells whether it was taken.
        if (info.isGift)
            offeredGifts.Add(info.Id);
        else
            SetShow(info);
        return AuthorityDirective.Break;
    }

    public void GetNextInfoScene()
    {
        if (ServiceLocator.MainConfig.infos.Where(IsDue).MaxBy(static info => info.priority) is not { } next)
            return;
        Log.Info($"[InfoAuthorityCheck] {(next.isGift ? "Gift" : "Not Gift")} Preload: {next.Id}");
        if (!next.isGift)
        {
            PreloadScene(next);
            return;
        }

        ServerEventHandler.GetEvent<FreeGift_CanShowEventDataInput, FreeGift_CanShowEventDataOutput>()
            .ShowBlackOverlay(false).Then(answer =>
            {
                Log.Info($"[InfoAuthorityCheck] Gift: {next.Id}, canShow: {answer.canShow}");
                if (answer.canShow)
                {
                    PreloadScene(next);
                    return;
                }

                SetShow(next);
                GetNextInfoScene();
            }).Send(new FreeGift_CanShowEventDataInput { giftReason = next.prize_reason, giftVgId = next.vg_prize });
    }

    public void PreloadScene(SerializationInfoConfigs info)
    {
        loadBundleSceneButtonComponent.SceneName = info.assetBundleScenePath;
        loadBundleSceneButtonComponent.PreLoadScene().Then(() => { _infoConfig = info; }).Catch(ExceptionHandler.HandleException).Done();
    }

    // An info may lead on to another panel, so its end is heard also while the home is hidden.
    protected override void OnStart()
    {
        loadBundleSceneButtonComponent = SceneObject.AddComponent<LoadBundleSceneButton>(static it =>
        {
            it.BundleGroupType = BundleGroup.Info;
            it.ShowWaiting = it.PreloadSceneOnEnable = it.UnloadSceneOnDisable = false;
        });
        SceneManager.SceneUnloaded += OnSceneUnloaded;
        GetNextInfoScene();
    }

    protected override void OnDestroy() => SceneManager.SceneUnloaded -= OnSceneUnloaded;

    void OnSceneUnloaded(Scene scene)
    {
        if (scene.Name != _lastScene)
            return;
        _lastScene = null;
        loadBundleSceneButtonComponent.UnloadScene();
        GetNextInfoScene();
    }

    static string KeyOf(SerializationInfoConfigs info) => info.isGift ? $"[{ServiceLocator.UserId}] {ppKey}{info.Id}" : ppKey + info.Id;

    bool IsDue(SerializationInfoConfigs info)
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        return info.isActive && !string.IsNullOrEmpty(info.Id) && info.Start < now && now < info.End && Preferences.GetInt(KeyOf(info)) != 1
            && !(info.isGift
                && (string.IsNullOrEmpty(info.vg_prize) || string.IsNullOrEmpty(info.prize_reason) || offeredGifts.Contains(info.Id)));
    }
}
