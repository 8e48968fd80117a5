using System.Collections;
using System.Diagnostics;
using System.Reflection;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Finds out by trying which calls of the server's table cost the most, with requests as full as they are taken.</summary>
static class HostileCalls
{
    const int Tries = 3;

    /// <summary>The dearest first, each call once.</summary>
    public static List<(Envelope Call, TimeSpan Cost)> Dearest(int count)
    {
        using var server = new LocalServer();
        var robots = Enumerable.Range(0, BoundAttribute.Entries).Select(_ => server.NewRobot(coins: 1000, keepsHistory: false)).ToArray();
        var costs = new List<(Envelope Call, TimeSpan Cost)>();
        foreach (var (name, request) in server.Run(core => core.CallsOffered))
        {
            var tried = RequestsFor(request, [.. robots.Select(robot => robot.Id)]).Select(payload => (payload, Cost: CostOf(name, payload)));
            var (dearest, cost) = tried.MaxBy(entry => entry.Cost);
            costs.Add((Envelope.Call("", name, dearest), cost));
        }

        return [.. costs.OrderByDescending(entry => entry.Cost).Take(count)];

        // The first time compiles it.
        TimeSpan CostOf(string name, string payload) => Enumerable.Range(0, Tries).Select(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            robots[0].Try(name, payload);
            return Stopwatch.GetElapsedTime(start);
        }).Min();
    }

    /// <summary>An empty request, one full of nonsense and one full of players, each with blanks up to the largest message.</summary>
    static IEnumerable<string> RequestsFor(Type? request, string[] players)
    {
        yield return "{}";
        if (request is null)
            yield break;
        var next = 0;
        foreach (var text in new Func<int, string>[] { most => new('9', most), _ => players[next++ % players.Length] })
        {
            var json = RecordJson.Write(Fill(request, text, BoundAttribute.Characters, depth: 0));
            yield return json;
            if (json.Length < Envelope.MaxSize - 200)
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
                .Select(_ => Fill(type.GetElementType() ?? type.GetGenericArguments()[0], text, BoundAttribute.Characters, depth + 1)).ToList();
        if (type.IsGenericType && type.IsAssignableTo(typeof(IDictionary)))
            return Enumerable.Range(0, 50).ToDictionary(number => $"key{number}", _ => Fill(type.GetGenericArguments()[1], text, BoundAttribute.Characters, depth + 1));
        if (type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true)
            return null;

        var record = new Dictionary<string, object?>();
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var member in type.GetMembers(All).Where(member => member is FieldInfo { IsPublic: true } or PropertyInfo { CanWrite: true }))
            if (Fill((member as FieldInfo)?.FieldType ?? ((PropertyInfo)member).PropertyType, text,
                    member.GetCustomAttribute<BoundAttribute>()?.Most ?? BoundAttribute.Characters, depth + 1) is { } value)
                record[member.GetCustomAttribute<StoredAttribute>()?.Key ?? member.Name] = value;
        return record;
    }
}
