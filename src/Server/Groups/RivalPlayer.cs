using Harbinet.Competition;

namespace Harbinet.Server.Groups;

/// <summary>
/// A computer rival of one group. Nothing of it is stored: its name and its score at any moment follow from the group's seed, its seat
/// and the clock, and never answer to a person's.
/// </summary>
public sealed class RivalPlayer
{
    const int FewestGains = 10, MostGains = 40;

    static readonly TimeSpan FinalHours = TimeSpan.FromHours(3);

    /// <summary>Has no factor in common with the number of names, so that a group has none twice.</summary>
    const int NameStep = 7;

    readonly long group;
    readonly int firstName;

    internal RivalPlayer(ContestGroup group, int seat)
    {
        (this.group, Seat) = (group.Id, seat);
        firstName = HashCode(group.Seed, 0) & 0xFFFF;
        var chance = new Random(HashCode(group.Seed, seat));
        var total = DrawTotal(group, seat, chance);
        // An edition that is cut short is judged as it stands.
        Gains = [.. DrawGains(group.Edition.Planned, total, chance).Where(gain => group.Edition.Play.Holds(gain.At))];
    }

    /// <summary>Counts from the weakest.</summary>
    public int Seat { get; }

    public string Id => $"{Rival.IdPrefix}{group}:{Seat}";

    /// <summary>All that it earns in the edition, by time.</summary>
    public IReadOnlyList<Gain> Gains { get; }

    public IEnumerable<Gain> GainsUntil(DateTime now) => Gains.TakeWhile(gain => gain.At <= now);

    internal int NameIn(int names) => (firstName + Seat * NameStep) % names;

    /// <summary>Each rival has a band of the group's range to itself, all equally wide on a logarithmic scale.</summary>
    static long DrawTotal(ContestGroup group, int seat, Random chance)
    {
        var (weakest, strongest) = (Math.Max(1, (double)group.Weakest), Math.Max(1, (double)group.Strongest));
        var place = (seat + chance.NextDouble()) / Math.Max(1, group.Size - 1);
        return (long)Math.Round(weakest * Math.Pow(strongest / weakest, place));
    }

    static Gain[] DrawGains(Window edition, long total, Random chance)
    {
        var count = (int)Math.Min(total, chance.Next(FewestGains, MostGains + 1));
        var length = edition.End - edition.Start;
        var moments = new DateTime[count];
        for (var i = 0; i < count; i++)
            moments[i] = edition.Start + length * chance.NextDouble();
        // It stays a rival until the end.
        moments[0] = edition.End - (length < FinalHours ? length : FinalHours) * chance.NextDouble();
        Array.Sort(moments);

        var shares = Array.ConvertAll(moments, _ => 0.5 + chance.NextDouble());
        var gains = new Gain[count];
        var sum = shares.Sum();
        var before = 0L;
        var soFar = 0.0;
        for (var i = 0; i < count; i++)
        {
            soFar += shares[i];
            // Each gain is at least one point, so that none is empty.
            var after = i == count - 1 ? total : Math.Clamp((long)(total * soFar / sum), before + 1, total - (count - 1 - i));
            gains[i] = new(moments[i], after - before);
            before = after;
        }

        return gains;
    }

    /// <summary>The same in every process, unlike the runtime's own hashes.</summary>
    static int HashCode(long seed, int seat) => unchecked((int)((ulong)(seed + 1) * 0x9E3779B97F4A7C15 >> 32) ^ seat * 0x2C1B3C6D);
}

public readonly record struct Gain(DateTime At, long Points);
