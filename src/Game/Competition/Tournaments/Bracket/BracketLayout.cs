namespace Harbinet.Tournament;

/// <summary>
/// Where the boxes of a bracket stand, from the middle of its ground. Eight teams play from left to right; sixteen from both sides
/// towards the cup in the middle.
/// </summary>
static class BracketLayout
{
    /// <summary>From a box's middle to each of its emblems, and its half width.</summary>
    public const float Slot = 57, HalfWidth = 75, Emblem = 108;

    /// <summary>How far below its middle the winner's box has its emblem.</summary>
    public const float CupSlot = 39;

    /// <summary>What sixteen teams need upright.</summary>
    public const float UprightWidth = 1858;

    /// <summary>Upright, they scroll sideways. Where nearly all of them is seen, they shrink a little instead.</summary>
    public static bool ScrollsUpright => UprightShare < 0.9f;

    public static float UprightScale => ScrollsUpright ? 1 : MathF.Min(1, UprightShare);

    static float UprightShare => (1080 + ScreenShape.SpareWidthUpright) / UprightWidth;

    public static int LastPhase(int teams) => int.Log2(teams);

    public static int BoxesIn(int teams, int phase) => Math.Max(1, teams >> (phase + 1));

    public static float Scale(int teams, int phase, bool isWide) => !isWide ? 1.2f : phase == LastPhase(teams) ? 0.84f : 0.73f;

    public static Vector2 Box(int teams, int phase, int index, bool isWide)
    {
        var (middle, pitch) = isWide ? (-28f, 188f) : (-35f, 322f);
        if (teams == 8)
            return new(Column8(phase, isWide), Row(index, BoxesIn(teams, phase)));
        if (phase >= 3)
            return new(0, (phase, isWide) switch { (3, true) => -307, (3, false) => -270, (_, true) => -94, _ => 90 });
        var half = BoxesIn(teams, phase) / 2;
        var side = index < half ? -1 : 1;
        return new(side * (isWide ? 831 - 261 * phase : 798 - 266 * phase), Row(index % half, half));

        float Row(int place, int count) => middle + ((count - 1) / 2f - place) * pitch * (1 << phase);
    }

    /// <summary>The foot of the cup that is played for.</summary>
    public static Vector2 Cup(int teams, bool isWide) => (teams, isWide) switch
    {
        (8, true) => new(790, -100),
        (8, false) => new(384, 246),
        (_, true) => new(0, 126),
        _ => new(0, 350),
    };

    static float Column8(int phase, bool isWide) => isWide ? -700 + 400 * phase : -409 + 265 * phase;
}
