using System.Security.Cryptography;
using System.Text;

namespace Harbinet.Server.Accounts;

/// <summary>
/// How often somebody has guessed. A try counts before it is judged, since many may be under way at once, and a right one is taken back.
/// The counts are kept, so that a restart opens nothing.
/// </summary>
sealed class WrongTries : Feature
{
    static readonly TimeSpan Quarter = TimeSpan.FromMinutes(15), Hour = TimeSpan.FromHours(1);

    /// <summary>Counts a try.</summary>
    /// <param name="address">Empty for this machine, which counts like any other.</param>
    /// <param name="name">Nothing for a code, which names nobody.</param>
    /// <param name="isFamiliar">The name's owner has entered from there before, and isn't locked out by those who guess elsewhere.</param>
    /// <returns>How long nothing is judged here any more; nothing where the try may be.</returns>
    public TimeSpan? Count(string address, string? name, bool isFamiliar = false)
    {
        var limits = LimitsOf(address, name, isFamiliar);
        var counts = Array.ConvertAll(limits, limit => Read(limit.Scope));
        var ends = limits.Zip(counts).Where(static pair => pair.Second.Count >= pair.First.Most)
            .Select(static pair => pair.Second.Ends).DefaultIfEmpty().Max();
        if (ends > Server.Now)
            return ends - Server.Now;
        foreach (var ((scope, most, span), (count, until)) in limits.Zip(counts))
            Write(scope, count + 1, count == 0 || count + 1 >= most ? Server.Now + span : until);
        return null;
    }

    /// <summary>The try was right, or was never judged.</summary>
    /// <param name="isKnown">The player knows the name's password, so earlier slips from here are forgotten.</param>
    public void TakeBack(string address, string? name, bool isKnown, bool isFamiliar = false)
    {
        foreach (var (scope, _, _) in LimitsOf(address, name, isFamiliar))
            Server.Database.Execute($"update wrong_tries set count = count - 1 where scope = {scope} and count > 0");
        if (isKnown && name is not null)
            Server.Database.Execute($"delete from wrong_tries where scope = {ScopeOf(address, name)}");
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables(
            "wrongTries", "create table wrong_tries(scope blob primary key, count integer not null, ends integer not null) without rowid");
        setup.Hourly(() => Server.Database.Execute($"delete from wrong_tries where ends <= {Server.Now}"));
    }

    // Only hashes, since people type their password into the field above it.
    static byte[] ScopeOf(string? address, string? name) =>
        SHA256.HashData(Encoding.UTF8.GetBytes($"{address}\n{name?.ToUpperInvariant()}"));

    static (byte[] Scope, int Most, TimeSpan Span)[] LimitsOf(string address, string? name, bool isFamiliar) =>
    [
        (ScopeOf(address, null), 30, Quarter),
        .. name is null ? [] : ((byte[], int, TimeSpan)[])[(ScopeOf(address, name), 5, Quarter)],
        .. name is null || isFamiliar ? [] : ((byte[], int, TimeSpan)[])[(ScopeOf("any", name), 50, Hour)],
    ];

    (int Count, DateTime Ends) Read(byte[] scope)
    {
        var (count, ends) =
            Server.Database.Query<(long, long)>($"select count, ends from wrong_tries where scope = {scope}").FirstOrDefault();
        return ends > Server.Now.Ticks ? ((int)count, new(ends, DateTimeKind.Utc)) : default;
    }

    void Write(byte[] scope, int count, DateTime ends) =>
        Server.Database.Execute($"insert or replace into wrong_tries values({scope}, {count}, {ends})");
}
