namespace Zivazo;

public sealed partial class RuzuraDeze
{
    public struct Club
    {
        public string? name;
        public string? id;
    }

    public struct Safe
    {
        public long coins;
        public long tokens;
        public long maxCoins;
        public long maxTokens;
        public int division;
        public string? nextReset;
    }

    public struct Banquet
    {
        public string? clubId;
        public string? week;
        public string? banquetId;
        public string[]? redeemedPrizes;
        public bool x2;
    }

    public struct Currencies(long coins, long tokens, long experience)
    {
        public long Coins = coins;
        public long Tokens = tokens;
        public long Experience = experience;

        public static Currencies operator +(Currencies a, Currencies b) =>
            new(a.Coins + b.Coins, a.Tokens + b.Tokens, a.Experience + b.Experience);

        public readonly override string ToString() => $"[{Coins} Coins, {Tokens} Tokens, {Experience} Exp]";
    }

    public sealed class TicketPrizes : RunTimeData
    {
        public TicketPrize ScratchTicketLow = new();
        public TicketPrize ScratchTicketMedium = new();
        public TicketPrize ScratchTicketHigh = new();
    }

    public sealed class TicketPrize
    {
        public long Coins;
        public long Tokens;

        public long Coins1 => Coins;
        public long Tokens1 => Tokens;

        public Currencies Worth => new(Coins, Tokens, experience: 0);
    }

    /// <summary>A prize that the server has drawn and not yet given.</summary>
    public readonly struct ExtractedPrize(string id, Currencies prize)
    {
        public readonly string id = id;
        public readonly Currencies prize = prize;

        public string Id => id;
    }
}

/// <summary>Shows the signed-in player's record in a developer's tool.</summary>
public sealed class EditorDebugUserData : EngineObject
{
    public RuzuraDeze? User { get; private set; }

    public void SetUserInstance(RuzuraDeze user) => User = user;
}
