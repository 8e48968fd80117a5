using System.Collections;
using System.Reflection;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>
/// Finds out by trying which calls of the server's table hold the loop for longest, with requests as full as they are taken.
/// </summary>
static class HostileCalls
{
    const int Tries = 3, TriesAgain = 60, MostTriedAgain = 20;

    static int next;

    /// <summary>The dearest first, each call once.</summary>
    /// <param name="callers">They take turns, since some calls can be made once.</param>
    /// <param name="known">Ids that exist, in groups of one kind.</param>
    public static List<(Envelope Call, TimeSpan Cost)> Dearest(LocalServer server, Robot[] callers, params string[][] known)
    {
        var costs = new List<(Envelope Call, TimeSpan Cost)>();
        foreach (var (name, request) in server.Run(core => core.CallsOffered))
        {
            var tried = RequestsFor(request, known).Select(payload => (payload, Cost: CostOf(server, callers, name, payload)));
            var (dearest, cost) = tried.MaxBy(entry => entry.Cost);
            costs.Add((Envelope.Call("", name, dearest), cost));
        }

        // Code that is new, or a busy machine, makes some seem dear that aren't.
        return
        [
            .. costs.OrderByDescending(static entry => entry.Cost).Take(MostTriedAgain)
                .Select(entry => (entry.Call, CostOf(server, callers, entry.Call.Name, entry.Call.Payload, TriesAgain))),
        ];
    }

    /// <summary>How long the loop is held. The first time compiles the call.</summary>
    public static TimeSpan CostOf(LocalServer server, Robot[] callers, string name, string payload, int tries = Tries) =>
        Enumerable.Range(0, tries).Select(_ =>
        {
            server.Advance(TimeSpan.FromSeconds(1));
            server.LongestPump = TimeSpan.Zero;
            var call = callers[next++ % callers.Length].Start(name, payload);
            // Searches run beside the loop.
            if (!SpinWait.SpinUntil(() => Pumped().IsDone, TimeSpan.FromSeconds(10)))
                throw new TimeoutException($"{name} isn't answered.");
            return server.LongestPump;

            RobotCall Pumped()
            {
                server.Pump();
                return call;
            }
        }).Min();

    /// <summary>
    /// An empty request, one with as many unknown keys as fit, and some that are full of nonsense or of what is
    /// known, the largest with blanks.
    /// </summary>
    static IEnumerable<string> RequestsFor(Type? request, string[][] known)
    {
        yield return "{}";
        if (request is null)
            yield break;
        yield return $"{{{string.Join(',', Enumerable.Range(10_000, 25_000).Select(static key => $"\"{key}\":0"))}}}";
        var next = 0;
        foreach (var text in known.Select(ids => (Func<int, string>)(_ => ids[next++ % ids.Length])).Prepend(static most => new('9', most)))
        {
            var json = RecordJson.Write(Fill(request, text, BoundAttribute.Characters, depth: 0));
            if (json.Length > Envelope.MaxSize)
                continue;
            yield return json;
            if (next == 0 && json.Length < Envelope.MaxSize - 200)
                yield return json + new string(' ', Envelope.MaxSize - 200 - json.Length);
        }
    }

    static object? Fill(Type type, Func<int, string> text, int most, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return text(most);
        if (type == typeof(object))
            return text(most);
        if (type.IsPrimitive || type.IsEnum || type == typeof(decimal))
            return type == typeof(bool) ? true : type.IsEnum ? Enum.GetValues(type).GetValue(0) : Convert.ChangeType(1, type);
        if (depth > 3)
            return null;
        if (type.IsArray || (type.IsGenericType && type.IsAssignableTo(typeof(IList))))
            return Enumerable.Range(0, depth == 0 ? most : Math.Min(most, BoundAttribute.Entries))
                .Select(_ => Fill(type.GetElementType() ?? type.GetGenericArguments()[0], text, BoundAttribute.Characters, depth + 1))
                .ToList();
        if (type.IsGenericType && type.IsAssignableTo(typeof(IDictionary)))
            return Enumerable.Range(0, 50).ToDictionary(number => $"key{number}",
                _ => Fill(type.GetGenericArguments()[1], text, BoundAttribute.Characters, depth + 1));
        if (type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true)
            return null;

        var record = new Dictionary<string, object?>();
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var member in type.GetMembers(All)
            .Where(member => member is FieldInfo { IsPublic: true } or PropertyInfo { CanWrite: true }))
            if (Fill((member as FieldInfo)?.FieldType ?? ((PropertyInfo)member).PropertyType, text,
                    member.GetCustomAttribute<BoundAttribute>()?.Most ?? BoundAttribute.Characters, depth + 1) is { } value)
                record[member.GetCustomAttribute<StoredAttribute>()?.Key ?? member.Name] = value;
        return record;
    }
}
