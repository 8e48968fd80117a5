using Zivazo;

namespace LeaderboardsPanel;

public enum LeaderboardType
{
    Club = 0,
    Personal = 1,
}

/// <summary>A group of leaderboards under one heading.</summary>
[ConfigType("leaderboardDataConfig")]
public sealed class LeaderboardSection : ConfigObject
{
    public string _id = "";
    public int sortOrder;
    public string section_title_key = "";
    public LeaderboardData[] leaderboards = [];

    public string Id => _id;
    public int SortOrder => sortOrder;
    public string SectionTitleKey => section_title_key;
    public LeaderboardData[] Leaderboards => leaderboards;
}

public sealed class LeaderboardData
{
    public string _id = "";
    public string type = nameof(LeaderboardType.Personal);

    /// <summary>Its key in the answer with the player's places.</summary>
    public string leaderboard_shortcode = "";
    public string score_shortcode = "";
    public string not_contribution_key = "";
    public string[] additional_params = [];
    public string leaderboard_title_key = "";
    public string leaderboard_inside_title_key = "";
    public string[] cell_text_keys = [];
    public bool visibile = true;
    public TimeWindow viewInterval = new();

    public string Id => _id;

    /// <summary>One that can't be read counts as a club's.</summary>
    public LeaderboardType LeaderboardType => type == nameof(LeaderboardType.Personal) ? LeaderboardType.Personal : LeaderboardType.Club;
}
