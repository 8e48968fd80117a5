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
