using System.Security.Cryptography;
using System.Text;
using Harbinet.Protocol;

namespace Harbinet.Backend;

/// <summary>Which server the game plays on. Whoever starts the game sets the line before the first scene.</summary>
public static class ChosenServer
{
    const string HomeKey = "home";

    static IServerLine? startedWith;
    static IServerLine? line;

    static ChosenServer() => World.Emptied += static () => (startedWith, line, WebRequest.OwnServer) = (null, null, null);

    /// <summary>Web requests whose address begins with a slash take it as well.</summary>
    public static IServerLine Line
    {
        get => line ?? throw new InvalidOperationException($"The game has no server: set {nameof(ChosenServer)}.{nameof(Line)} before it starts.");
        set => (startedWith, line, WebRequest.OwnServer) = (value, value, Forward);
    }

    /// <summary>For files that belong to this server and must never be shown to another.</summary>
    public static string DataFolder => Key == HomeKey
        ? Application.PersistentDataPath
        : Path.Combine(Application.PersistentDataPath, "servers", Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Key)), 0, 16));

    /// <summary>Where the player told the game to find it; nothing for the home server.</summary>
    public static string? Address => Key == HomeKey ? null : Key;

    static string Key => line?.Key ?? HomeKey;

    /// <summary>The key of a preference that belongs to this server.</summary>
    public static string PreferenceKey(string name) => Key == HomeKey ? name : $"{name}@{Key}";

    /// <summary>At each start and restart: a developer may have chosen another server than the one that the game was started with.</summary>
    public static IServerLine Follow(ISorvelConnectionDatabase connections)
    {
        line = connections.IsStartServer ? startedWith : NetworkLine.To(connections.CurrentParameterSet.ToString()) ?? startedWith;
        return Line;
    }

    static async Task<WebRequest.Reply> Forward(WebRequest.Question question, CancellationToken cancel)
    {
        var call = new WebCall(question.Method, question.Target, question.Body);
        foreach (var (name, value) in question.Headers)
            call.With(name, value);
        var reply = await Line.Request(call, cancel);
        return new(reply.Status, reply.Body, reply.Headers);
    }
}
