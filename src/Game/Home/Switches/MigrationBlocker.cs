namespace Harbinet.Home;

[Flags]
public enum BlockType
{
    None = 0,
    General = 1,
    Chest = 2,
    InviteFriends = 4,
}

/// <summary>
/// The dates from which groups of features are closed for good. An empty date never comes; an unreadable one is long past.
/// </summary>
[ConfigType("migrationBlocker")]
public sealed class MigrationBlockConfigElement : ConfigObject
{
    public string? blockDate;
    public string? chestBlockDate;
    public string? inviteFriendsBlockDate;

    public DateTime BlockDate => Read(blockDate);
    public DateTime ChestBlockDate => Read(chestBlockDate);
    public DateTime InviteFriendsBlockDate => Read(inviteFriendsBlockDate);

    static DateTime Read(string? date) => string.IsNullOrWhiteSpace(date) ? DateTime.MaxValue : DateTimeUtils.ParseStringToDate(date, "O");
}

/// <summary>
/// Ask <see cref="IsFeatureBlocked"/> before an action of a group; when it is closed, call <see cref="BlockFeature"/> instead.
/// </summary>
public static class MigrationBlocker
{
    public static bool IsGeneralBlocked => HasCome(Dates?.BlockDate);
    public static bool IsChestBlocked => HasCome(Dates?.ChestBlockDate);
    public static bool IsInviteFriendsBlocked => HasCome(Dates?.InviteFriendsBlockDate);

    static MigrationBlockConfigElement? Dates => ServiceLocator.MainConfig.migrationBlock;

    public static bool IsFeatureBlocked(BlockType block) =>
        HasBlock(block, BlockType.General) && IsGeneralBlocked
        || HasBlock(block, BlockType.Chest) && IsChestBlocked
        || HasBlock(block, BlockType.InviteFriends) && IsInviteFriendsBlocked;

    public static bool HasBlock(BlockType blockRequest, BlockType blockType) => (blockRequest & blockType) != 0;

    public static void BlockFeature() => ServiceLocator.NavigationSystem.EnqueueNavigation(MigrationBlockPopupScene.SceneName, null);

    /// <summary>For a screen that the player must leave.</summary>
    public static void BlockFeatureThenToHome() =>
        ServiceLocator.NavigationSystem.EnqueueNavigation(MigrationBlockPopupToHomeScene.SceneName, null);

    static bool HasCome(DateTime? date) => ServiceLocator.NowProvider.UtcNow >= date;
}
