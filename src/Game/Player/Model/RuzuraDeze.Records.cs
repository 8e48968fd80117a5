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

        public static Currencies operator +(Currencies a, Currencies b) => new(a.Coins + b.Coins, a.Tokens + b.Tokens, a.Experience + b.Experience);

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

        public Currencies Worth => new(Coins, Tokens, experience: 0);
    }
}
