using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>One player's seat in one match: what was paid for it and what was promised.</summary>
public sealed class MatchEntry
{
    public string matchId = "";
    public string table = "";
    public string tournamentId = "";
    public string eventId = "";
    public float multiplier = 1;
    public DateTime started;

    /// <summary>Its moves pass through the server; otherwise it is played on the device.</summary>
    public bool isLive;

    /// <summary>The points that end it, whatever the catalogue says by then. Earlier versions have noted none.</summary>
    public int targetScore;

    /// <summary>The id of the device on which it began.</summary>
    public string device = "";

    public TransactionResult transaction = new();
    public CurrentMatchPrize promised = new();

    /// <summary>What its start has added to the player's safe.</summary>
    public long coinsInSafe, tokensInSafe;

    /// <summary>Energy for the peg board that its start has kept back, for matches that counted for nothing before.</summary>
    public long energyKept;

    /// <summary>
    /// The day's <see cref="TrustedWinnings"/> were used up, so only the stake comes back, and nothing else remembers the match.
    /// </summary>
    public bool isBeyondTrust;

    /// <summary>Nothing while the match is open.</summary>
    public CurrentMatchPrize? paid;

    /// <summary>The reason of its lines in the ledger.</summary>
    public string Because => $"match:{matchId}";

    internal static CurrentMatchPrize Only(MatchResult outcome, RewardAmount[] prize) => new()
    {
        win = outcome == MatchResult.Won ? prize : [],
        lose = outcome == MatchResult.Lost ? prize : [],
        tie = outcome is MatchResult.Draw or MatchResult.Unfinished ? prize : [],
    };

    internal RewardAmount[] PromisedFor(MatchResult outcome) => outcome switch
    {
        MatchResult.Won => promised.win,
        MatchResult.Draw => promised.tie,
        MatchResult.Lost => promised.lose,
        _ => null,
    } ?? [];
}

/// <summary>A player's open matches, and the last closed ones so that a repeated call gets its answer again.</summary>
sealed class MatchEntries
{
    const int ClosedKept = 4;
    const int MostDevices = 4;

    public List<MatchEntry> entries = [];

    public MatchEntry? Find(string matchId) => entries.Find(entry => entry.matchId == matchId);

    /// <summary>
    /// A device plays one match at a time, so the former one was left when the next begins. The player's other devices may still hand
    /// in how their last one has ended.
    /// </summary>
    public IEnumerable<MatchEntry> LeftFor(string device)
    {
        var open = entries.FindAll(static entry => entry is { paid: null, isLive: false });
        return open.Where((entry, place) => entry.device == device || entry.device == "" || place <= open.Count - MostDevices);
    }

    /// <param name="untold">A match whose end the player hasn't heard of yet. It stays.</param>
    public void Add(MatchEntry entry, string untold)
    {
        foreach (var old in entries.FindAll(other => other.paid is not null && other.matchId != untold).SkipLast(ClosedKept))
            entries.Remove(old);
        entries.Add(entry);
    }
}
