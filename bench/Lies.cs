using System.Text;
using System.Text.Json.Nodes;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Sorvel.Clubs;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>Changes by chance what an honest server says: single values, whole answers, and whether and how often they come.</summary>
sealed class Lies(Random chance)
{
    enum Way
    {
        Honest,
        Changed,
        Silent,
    }

    /// <summary>Stands for one that no text can hold here, but a message can.</summary>
    const string HalfALetter = "\uE000";

    static readonly string[] Texts =
    [
        "", " ", "null", "-1", "NaN", "1e999", "{0} {9999}", "{", "<b><size=99999>x", "../../../x", "a/b\\c:d", "\0", "漢字🃏مرحبا",
        HalfALetter, "9999-12-31T23:59:59.9999999Z", "0001-01-01T00:00:00Z", "2027-02-30T00:00:00Z", "-99999.23:59:59",
        "99999999999999999999", "http://127.0.0.1:1/x", "/x", new('W', 5000), new('\n', 300), new('W', 1_500_000),
        string.Concat(Enumerable.Repeat("<b>漢</b> two\n", 100_000)),
    ];

    /// <summary>As they stand in a message.</summary>
    static readonly string[] Values =
    [
        "null", "{}", "[]", "true", "false", "-1", "0", "1", "2", "100", "0.5", "1000000", "-2147483648", "2147483647", "4294967296",
        "-9223372036854775808", "9223372036854775807", "253402300800000", "1e300", "-1e300", "1e-300",
    ];

    /// <summary>Longer messages than some 16 MB end a line.</summary>
    const int MostToRepeat = 30_000;

    static readonly int[] Statuses = [200, 204, 301, 400, 401, 403, 404, 409, 413, 418, 429, 500, 503, 507, 999];

    /// <summary>Of pushes.</summary>
    static readonly int[] Codes =
    [
        .. new[] { typeof(PushCode), typeof(ClubsConstants.NotificationCodes) }.SelectMany(static codes => codes.GetFields())
            .Select(static code => (int)code.GetRawConstantValue()!),
        .. Enum.GetValues<NotificationCodeId>().Select(static code => (int)code),
    ];

    readonly Dictionary<string, Way> ways = [];
    readonly double share = new[] { 0.2, 0.5, 1 }[chance.Next(3)];
    readonly double likelihood = new[] { 0.2, 0.5, 1 }[chance.Next(3)];
    readonly int mostChanges = new[] { 1, 3, 30 }[chance.Next(3)];

    /// <summary>Whatever the web doesn't answer comes late, or never.</summary>
    readonly double silence = new[] { 0.99, 1 }[chance.Next(2)];

    /// <summary>What was changed, in words.</summary>
    public List<string> Told { get; } = [];

    public void Begin(LocalLine line) =>
        (line.Alter, line.AlterReply, line.Holds) = (Alter, Alter, call => WayOf(call.Path) == Way.Silent && Happens(silence));

    public static void End(LocalLine line) => (line.Alter, line.AlterReply, line.Holds) = (null, null, null);

    /// <summary>Some calls are left alone throughout a visit, so that the game gets on to others.</summary>
    Way WayOf(string name)
    {
        if (ways.TryGetValue(name, out var way))
            return way;
        way = !Happens(share) ? Way.Honest : Happens(0.03) ? Tell(name, Way.Silent) : Way.Changed;
        return ways[name] = way;
    }

    IEnumerable<Envelope> Alter(Envelope message)
    {
        var what = message.Kind == EnvelopeKind.Push ? $"{RecordJson.Read<Notification>(message.Payload).code}" : message.Name;
        var name = $"{message.Kind} {what}";
        if (WayOf(name) != Way.Changed || !Happens(likelihood))
            return WayOf(name) == Way.Silent ? [] : [message];
        if (message.Kind == EnvelopeKind.Answer && Happens(0.1))
            return [message.Failure(new(Tell(name, AnyOf(Statuses), "as its status"), "no"))];
        var changed = message with { Payload = Change(name, message.Payload) };
        return Happens(0.1) ? [changed, Envelope.Push(new(Tell(name, AnyOf(Codes), "as a push"), changed.Payload))]
            : Happens(0.1) ? Enumerable.Repeat(changed, Tell(name, AnyOf([0, 2, 300]), "times"))
            : [changed];
    }

    WebReply Alter(WebCall call, WebReply reply)
    {
        if (WayOf(call.Path) != Way.Changed || !Happens(likelihood))
            return reply;
        var isJson = reply.Body is [(byte)'{' or (byte)'[', ..];
        var changed = new WebReply(Happens(0.1) ? Tell(call.Path, AnyOf(Statuses), "as its status") : reply.Status,
            isJson ? Encoding.UTF8.GetBytes(Change(call.Path, reply.Text)) : Damage(call.Path, reply.Body));
        foreach (var (name, value) in reply.Headers)
            changed.With(name, Happens(0.1) ? Tell(call.Path, AnyOf(Texts), $"as its {name}") : value);
        return changed;
    }

    byte[] Damage(string name, byte[] body)
    {
        body = body[..(Happens(0.5) ? body.Length : chance.Next(body.Length + 1))];
        for (var left = Math.Min(AnyOf([0, 1, 10]), body.Length); left > 0; left--)
            body[chance.Next(body.Length)] = (byte)chance.Next(256);
        Tell(name, body.Length, "damaged bytes");
        return body;
    }

    string Change(string name, string json)
    {
        if (Happens(0.03))
            return Tell(name, AnyOf(["", "null", "[]", json[..(json.Length / 2)], new('[', 100_000)]), "in all");
        var root = JsonNode.Parse(json)!;
        var places = Below(root).ToArray();
        for (var left = places.Length == 0 ? 0 : chance.Next(mostChanges) + 1; left > 0; left--)
            Change(name, AnyOf(places));
        return root.ToJsonString().Replace("\\uE000", "\\uD800");
    }

    void Change(string name, JsonNode place)
    {
        var (path, text) = (place.GetPath(), place is JsonValue value && value.TryGetValue<string>(out var it) ? it : null);
        if (text is ['{', '"', .., '}'])
            place.ReplaceWith(Change($"{name} {path}", text));
        else if (place is JsonArray { Count: > 0 and < 1000 } list && list.ToJsonString().Length < MostToRepeat && Happens(0.5))
            for (var left = Tell(name, AnyOf([1, 500]), $"more of {path}"); left > 0; left--)
                list.Add(list[0]?.DeepClone());
        else if (place.Parent is JsonObject record && Happens(0.1))
            record.Remove(Tell(name, place.GetPropertyName(), "is missing"));
        else if (Happens(text is null ? 0.1 : 0.8))
            place.ReplaceWith(Tell(name, AnyOf(Texts), $"as {path}"));
        else
            place.ReplaceWith(JsonNode.Parse(Tell(name, AnyOf(Values), $"as {path}")));
    }

    static IEnumerable<JsonNode> Below(JsonNode node) =>
        (node is JsonObject keys ? keys.Select(static it => it.Value) : node as JsonArray ?? []).OfType<JsonNode>()
            .SelectMany(static child => Below(child).Prepend(child));

    bool Happens(double likelihood) => chance.NextDouble() < likelihood;

    T AnyOf<T>(T[] all) => all[chance.Next(all.Length)];

    T Tell<T>(string name, T said, string where = "")
    {
        var text = $"{said}";
        Told.Add($"{name}: '{(text.Length > 30 ? text[..30] + "…" : text)}' {where}".ReplaceLineEndings(" "));
        return said;
    }
}
