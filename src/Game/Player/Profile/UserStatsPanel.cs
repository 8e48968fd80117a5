using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

/// <summary>The statistics page of the player's own profile.</summary>
public sealed class UserStatsPanel : BaseProfileTab
{
    readonly StatisticsBoard<ProfileStatsTemplate> board = new();
    TextLabel statsPeriodText = null!;
    StatsPeriod statsPeriod = Preferences.GetString("player_stats").ToEnum<StatsPeriod>() ?? StatsPeriod.Total;

    public static Element Build() => Driven<UserStatsPanel>(static tab => Page(
        Area(Title().Out<TextLabel>(label => tab.statsPeriodText = label).Fill(right: 200)),
        Choice((int)tab.statsPeriod, _ => tab.SwapUserStats(), "stats_this_month".GetLocalization(), "stats_all_time".GetLocalization())
            .Size(520, HeaderHeight).AtRight(),
        tab.board.Build()));

    public void SwapUserStats()
    {
        statsPeriod = statsPeriod == StatsPeriod.Total ? StatsPeriod.Monthly : StatsPeriod.Total;
        SetupTabGraphics();
    }

    protected override void SetupTabGraphics()
    {
        statsPeriodText.Text = (statsPeriod == StatsPeriod.Total ? "total_stats" : "monthly_stats").GetLocalization();
        var figures = ProfileFigures.OfOwnProfile(User, statsPeriod);
        board.Won.StatAmount = figures.WonPercentage;
        board.Played.StatAmount = figures.Played;
        board.Mode.StringValue = figures.Mode.FirstCharToUpper();
        board.Recipes.StatAmount = figures.Recipes;
        board.Floors.StatAmount = figures.Floors;
        board.Donations.StatAmount = figures.Donations;
    }
}

public sealed class ProfileStatsTemplate : StatisticRow
{
    /// <summary>A percentage where the row has a bar, else a count.</summary>
    public float StatAmount
    {
        set
        {
            statValue.Text = slider is null ? CoreEngineFormatter.FormatNumber((long)value) : CoreEngineFormatter.FormatPercentage(value);
            slider?.UpdateGraphic(value, 100);
        }
    }

    public string StringValue
    {
        set => statValue.Text = value;
    }
}
