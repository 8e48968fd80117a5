namespace Harbinet.FTUE;

/// <summary>How far a player is with one of the first steps.</summary>
public sealed class FTUEProgression
{
    /// <summary>Done by looking at something; the client tells.</summary>
    public const string View = "view";

    /// <summary>Done by taking its prize; the client tells.</summary>
    public const string Consume = "consume";

    public string id = "";
    public int target;
    public int progress;
    public string type = "";
    public bool completed;

    public string Id => id;
    public int Target => target;
    public int Progress => progress;
    public string Type => type;
    public bool Completed => completed;
}

/// <summary>The first steps that screens and features ask for by name.</summary>
public static class FirstStepIds
{
    public const string ShowHome = "ShowHome";
    public const string PlayMatch = "PlayMatch";
    public const string ShowStore = "ShowStore";
    public const string ShowMetagame = "ShowMetagame";
    public const string PlayMetagame = "PlayMetagame";
    public const string PlayMatchForRace = "playMatchForRace";
    public const string FinalPrize = "FinalPrize";
}
