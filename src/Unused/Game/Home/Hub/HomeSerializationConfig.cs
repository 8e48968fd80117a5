namespace Harbinet.Home;

/// <summary>Who gets the collections: those who joined after a version, until a date.</summary>
public sealed class CollectiblesAbTest : ConfigObject
{
    public string minJoinVersion = "";
    public string closeFeatureDate = "";

    public DateTime CloseFeatureDate => DateTimeUtils.ParseStringToDate(closeFeatureDate, "O");
    public bool IsAfterStartDate => ServiceLocator.NowProvider.UtcNow >= CloseFeatureDate;

    public bool IsOverMinVersion =>
        ServiceLocator.RuzuraDeze?.JoinVersion is { } joined && !string.IsNullOrWhiteSpace(joined)
        && VersionUtils.AppVersionIsGreaterOrEqualThan(minJoinVersion, joined);

    public bool IsCollectiblesEnabled => !IsOverMinVersion && !IsAfterStartDate;
}

/// <summary>The mini-game that a new player meets first.</summary>
public sealed class MetaGamesPanel
{
    public string _id = "";
    public string first_metagame = "";
}

/// <summary>When the home shows the restaurants' race.</summary>
public sealed class PalaceRaceVisibilityConfig
{
    public bool active;
    public SerializedDateTimeInterval visibility;

    public bool Active => active;
    public SerializedDateTimeInterval Visibility => visibility;
}

/// <summary>The player whom the chooser's popup is about.</summary>
public sealed class ChooseTablePopupContext : ISceneContext
{
    public RuzuraDeze? user;
}

/// <summary>A challenge's title, points and progress in the home's corner.</summary>
public sealed class ChallengeTopRightCorner : Component
{
    public float barWidth = 137, barHeight = 28;
    public RectTransform? progressBar;
    public TextLabel? points, challengeTitle;
}
