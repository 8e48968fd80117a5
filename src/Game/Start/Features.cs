using System.Runtime.CompilerServices;
using Harbinet.Analytics;

namespace Harbinet.App;

/// <summary>Answers the shell from the features of this game.</summary>
sealed class Features : IFeatures
{
    public ShellConfig Config => ServiceLocator.MainConfig;

    public string? UserId => ServiceLocator.UserId;

    public bool IsDeveloper => ServiceLocator.RuzuraDeze is { IsDeveloper: true };

    public void SetStatus(OnlineStatus status) => ServiceLocator.UserManager?.Status = status;

    public IAnalytics NewAnalytics() => new AnalyticsController();

    public void TakeCommonParts(BaseDataOutput answer) => CommonAnswerParts.HandleDefaultValues(answer);

    public Element RoomDressing() => BackgroundMaterialCustomization.Build();

    public TextSpriteSheet TextIcons => Economy.TextIcons.Currencies;

    public bool IsAtTable => SceneManager.ActiveScene.Name == MatchSceneController.SceneName;

    public string BackendNameOf(string eventName) => GameCalls.GsToBackendEventNameMap.GetValueOrDefault(eventName, eventName);

    public bool GoesOverSocket(Type input) => GameCalls.UseSocketMap.Contains(input);

    public void OnCallStep(string eventName, CallStep step) => GameCalls.Trace(eventName, step);

    /// <summary>Whoever uses anything of the game has its features, in a test as well.</summary>
#pragma warning disable CA2255 // There is but one program, and no call could come early enough in every test of a part.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Join()
    {
        GameTypes.Add(typeof(Features).Assembly);
        ServiceLocator.Features = new Features();
    }
}
