namespace Harbinet.Server.Videos;

/// <summary>What a player has watched, and has not been paid for yet.</summary>
sealed class VideoCredits
{
    /// <summary>The placement of a credit that a ticket has bought.</summary>
    public const string Any = "*";

    static readonly TimeSpan Life = TimeSpan.FromMinutes(15);

    /// <summary>By placement: there is at most one credit for each.</summary>
    public Dictionary<string, DateTime> validUntil = [];
    public Dictionary<string, int> watchedToday = [];
    public long watchedEver;
    public bool wasOfferedTicketsToday;
    public DateTime today;

    /// <summary>The latest; a new one cancels it.</summary>
    public View? view;

    /// <summary>As of now: without what has expired, and with the counts of this day.</summary>
    public static VideoCredits Of(Caller player)
    {
        var credits = player.Record<VideoCredits>();
        foreach (var (placement, _) in credits.validUntil.Where(credit => credit.Value < player.Now).ToArray())
            credits.validUntil.Remove(placement);
        if (credits.today != player.Now.Date)
            (credits.today, credits.watchedToday, credits.wasOfferedTicketsToday) = (player.Now.Date, [], false);
        return credits;
    }

    /// <summary>The credit that would pay for the placement: its own before a ticket's.</summary>
    public string? Usable(string placement) => validUntil.ContainsKey(placement) ? placement : validUntil.ContainsKey(Any) ? Any : null;

    public void Give(string placement, DateTime now) => validUntil[placement] = now + Life;

    /// <summary>A credit that stands in for a new video must last as long as that video's would. False when there is none.</summary>
    public bool Renew(string placement, DateTime now)
    {
        if (Usable(placement) is not { } held)
            return false;
        Give(held, now);
        return true;
    }

    public sealed record View(string id, string placement, DateTime ends, bool isGranted);
}
