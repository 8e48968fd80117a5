namespace Harbinet.Server.Startup;

/// <summary>The game has started. Raised before the answer is put together: the time for resets that are due.</summary>
/// <param name="Count">1 at the account's first opening.</param>
/// <param name="IsFirstOfDay">In universal time.</param>
public sealed record AppOpened(Caller Player, long Count, bool IsFirstOfDay);

/// <summary>How often and when the player has started the game.</summary>
public sealed class Openings
{
    public long count;
    public DateTime last;
}

/// <summary>The first call of every start. Its answer is made of the features' parts.</summary>
sealed class OpenApp : Feature
{
    public SortedDictionary<string, Func<Caller, object?>> Parts { get; } = new(StringComparer.Ordinal);

    protected internal override void SetUp(Setup setup) =>
        setup.Web("GET", WebPath.Health, _ => WebReply.Plain("Zivazo").With(WebPath.ExactDateHeader, Server.Now.ToString("O")));

    [Call("openapp")]
    Dictionary<string, object?> Open(Caller player)
    {
        var openings = player.Record<Openings>();
        var isFirstOfDay = openings.last.Date != player.Now.Date;
        (openings.count, openings.last) = (openings.count + 1, player.Now);
        Server.Raise(new AppOpened(player, openings.count, isFirstOfDay));

        var answer = new Dictionary<string, object?> { ["abTests"] = Array.Empty<object>(), ["audiences"] = Array.Empty<string>() };
        foreach (var (path, part) in Parts)
        {
            if (part(player) is not { } value)
                continue;
            if (path.Split('.', 2) is not [var outer, var key])
            {
                answer[path] = value;
                continue;
            }

            var parent = answer.GetValueOrDefault(outer) as Dictionary<string, object?>
                ?? RecordJson.ParseMap(RecordJson.WriteSet(answer.GetValueOrDefault(outer) ?? new { }));
            parent[key] = value;
            answer[outer] = parent;
        }

        return answer;
    }

    [Call("GetSafeDate")]
    GetSafeDateEventDataOutput SafeDate() => new() { date = Server.Now.ToString("O") };
}
