namespace Harbinet.DailyMissionsV2;

/// <summary>An older form in which missions told what they pay, and what they put into the safe.</summary>
public static class DailyMissionRecords
{
    public sealed record Prize(int Coins, int Tokens)
    {
        public override string ToString() => $"[Prize] Coins: {Coins} Tokens: {Tokens} ";
    }

    public sealed record Safe(int Coins, int Tokens)
    {
        public override string ToString() => $"[Safe] Coins: {Coins} Tokens: {Tokens} ";
    }
}
