namespace Harbinet.Players;

/// <summary>
/// The classic view of the player's own profile: all counters, and the achievements. It reads the signed-in record, which
/// follows the server and holds more than a public profile does.
/// </summary>
public sealed class MyProfileUI : ProfilePanelController
{
    /// <summary>What these were about has left the game.</summary>
    static readonly string[] Retired = ["customizable_", "promotion_vip", "gift_coins", "buy_coins_"];

    public StatisticsFiller statisticsFiller = null!;
    public AchievementsVerticalScrollController filler = null!;
    public TextLabel userName = null!, subscriptionDateText = null!, vipUntilDateText = null!;
    public SceneObject spinner = null!, vipBox = null!, normalCircle = null!, vipCircle = null!;

    /// <summary>For each statistic the next step to reach, the nearest first; then all that are completed.</summary>
    public static List<ZivazoAchievement> OrderedAchievements(RuzuraDeze user)
    {
        var achievements = user.Achievements.list;
        achievements.RemoveAll(static it =>
            it.statisticKey == "BuyTheme" || Retired.Any(start => it.nameKey.StartsWith(start, StringComparison.OrdinalIgnoreCase)));
        foreach (var achievement in achievements)
            achievement.statValue = user.GetStatByID(achievement.statTime, achievement.statisticKey);
        return
        [
            .. achievements.Where(static it => !it.isCompleted).GroupBy(static it => it.statisticKey)
                .Select(static steps => steps.MinBy(static it => it.IntMultiplier)!).OrderByDescending(static it => it.Progress),
            .. achievements.Where(static it => it.isCompleted),
        ];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        spinner.SetActive(true);
        if (ServiceLocator.RuzuraDeze is not { } user)
            return;
        userName.ShowName(user);
        subscriptionDateText.Text = $"{"subscribed_on_colon".GetLocalization()} {UserInfoPanel2.DayOf(user.JoinDate.ToLocalTime())}";
        vipBox.SetActive(user.IsVip);
        vipCircle.SetActive(user.IsVip);
        normalCircle.SetActive(!user.IsVip);
        vipUntilDateText.Text = "vip_until".GetLocalization(UserInfoPanel2.DayOf(user.VipExpireDate));
        statisticsFiller.StartFillStatistics(user, () => spinner.SetActive(false));
        filler.FillAchievements(OrderedAchievements(user));
    }
}
