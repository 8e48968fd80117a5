using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;

/// <summary>What a match is looked for by: the table, its rules, and the invited players of a challenge.</summary>
public sealed class ZivazoMatchArgs : MatchArgs
{
    public ZivazoMatchArgs(
        GameMode gameVariant, string tableRange, bool blockUsers, string tableShortCode, IReadOnlyDictionary<int, string>? players)
        : base(4)
    {
        if (string.IsNullOrEmpty(tableRange))
            throw new ArgumentNullException(nameof(tableRange), "must not be null or empty");
        GameVariant = gameVariant;
        TableRange = tableRange;
        BlockUsers = blockUsers;
        TableShortCode = tableShortCode;
        Players = players;
    }

    /// <summary>Tables of the same range find each other's players.</summary>
    public string TableRange { get; }

    public string TableShortCode { get; }
    public GameMode GameVariant { get; }

    /// <summary>Whether a party plays among itself; the first duel's configuration decides for all.</summary>
    public bool PartyExclusive => ServiceLocator.MainConfig.duelConfigs.FirstOrDefault()?.partyExclusive ?? false;
    public bool AllowBots { get; set; } = true;

    /// <summary>The user ids of the invited players by seat; nothing for a match with anybody.</summary>
    public IReadOnlyDictionary<int, string>? Players { get; }

    /// <summary>Leaves out the players whom the player has met too often.</summary>
    public bool BlockUsers { get; }

    public override bool IsSameGame(MatchArgs? other) => other is ZivazoMatchArgs { GameVariant: var theirs } && theirs == GameVariant;

    public override string ToString() => $"[ZivazoMatchArgs: Table={TableRange}, Rules={GameVariant}, Bots={AllowBots}]";
}
