namespace Zivazo;

/// <summary>A table that is open for a limited time, with the player's progress at it.</summary>
public sealed class TimeTableConfig : TableConfig
{
    public TimeTableScore scores = new();
    public TimeTablePrize[]? prizes;
    public string eventInstanceId = "";

    /// <summary>The name of its look among the content packs.</summary>
    public string skin = "";

    public TimeTableWindow window = new();
    public PhraseWithId? title;
    public TimeTableNews? news;

    /// <summary>The first prize's target is also the number of matches allowed.</summary>
    public bool hasMatchLimit;

    public MatchMakingGradeMap[]? matchMakingGradeMapper;

    /// <summary>The table is shown before it opens.</summary>
    public bool hasVisibility;

    /// <summary>The lowest grade that may play.</summary>
    public int gradeLimit;

    public bool HasNoMatchLeft => hasMatchLimit && prizes is [var first, ..] && first.ScoreTarget - scores.playScore < 1;
}

public sealed class TimeTableScore
{
    public int playScore;
    public int victoryScore;
}

public sealed class TimeTablePrize
{
    public int playTarget;
    public int victoryTarget;
    public bool isRedeemed;
    public RewardAmount[]? rewards;

    public int ScoreTarget => playTarget != 0 ? playTarget : victoryTarget;
}

public sealed class TimeTableWindow
{
    public string start = "";
    public string end = "";
}

public sealed class PhraseWithId : Phrase
{
    public string id = "";
}

public sealed class TimeTableNews
{
    public string imageId = "";
    public Phrase? titleTranslation;
    public Phrase? textTranslation;
    public Phrase? buttonTranslation;
}

/// <summary>Players of one grade meet in a group of their own.</summary>
public sealed class MatchMakingGradeMap
{
    public int leagueId;
    public string? matchCode;
}

public sealed class TimeTableNotification
{
    public TimeTableConfig[]? tables;
}
