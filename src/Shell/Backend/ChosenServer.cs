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
    static string? name;
    static bool hasLeft;

    static ChosenServer() =>
        World.Emptied += static () =>
        {
            (startedWith, line, name, WebRequest.OwnServer, NearbyGuard.Server, hasLeft) = (null, null, null, null, null, false);
            Preferences.Visit(null);
        };

    /// <summary>Web requests whose address begins with a slash take it as well.</summary>
    public static IServerLine Line
    {
        get => line
            ?? throw new InvalidOperationException($"The game has no server: set {nameof(ChosenServer)}.{nameof(Line)} before it starts.");
        set
        {
            (startedWith, WebRequest.OwnServer) = (value, Forward);
            Take(value);
        }
    }

    /// <summary>For files that belong to this server and must never be shown to another.</summary>
    public static string DataFolder => name is null ? Application.PersistentDataPath : FolderOf(name);

    /// <summary>Where the player told the game to find it; nothing for the home server.</summary>
    public static string? Address => line is null or { Key: HomeKey } ? null : line.Key;

    /// <summary>The player told the game to play there, and can do without it.</summary>
    public static bool CanBeLeft => Address is not null && line == startedWith;

    /// <summary>The home server stands in for it today.</summary>
    public static bool IsLeft => hasLeft && Address is null;

    /// <summary>The key of a preference that belongs to this server. Others are there as they are at home, until they change.</summary>
    public static string PreferenceKey(string preference) => name is null ? preference : $"{preference}@{name}";

    /// <summary>
    /// From the next restart on, the home server takes its place, until the game is opened again. Answers that are
    /// still under way are this one's.
    /// </summary>
    public static void Leave() => (startedWith, hasLeft) = (NetworkLine.ToHome(new(UserFolder.HomeServer)), true);

    /// <summary>
    /// At each start and restart: a developer may have chosen another server than the one that the game was started with.
    /// </summary>
    public static IServerLine Follow(ISorvelConnectionDatabase connections)
    {
        Take((connections.IsStartServer ? null : NetworkLine.To(connections.CurrentParameterSet.ToString())) ?? startedWith ?? Line);
        return Line;
    }

    /// <summary>
    /// The way of all web requests. An answer that comes when the game has gone on to another server is lost: whoever has asked may still
    /// keep it, and would do so among the other's files.
    /// </summary>
    /// <exception cref="ServerUnreachableException">There is no answer, or it is lost.</exception>
    public static async Task<WebReply> Request(WebCall call, CancellationToken cancel = default)
    {
        var asked = name;
        var reply = await Line.Request(call, cancel);
        return name == asked ? reply : throw new ServerUnreachableException("The game has gone on to another server.");
    }

    static void Take(IServerLine chosen)
    {
        var former = name;
        (line, name) = (chosen, chosen.Key == HomeKey ? null : NameOf(chosen.Key));
        if (name == former)
            return;
        // First: the guard no longer keeps anything from the former server.
        WebRequest.EndVisit();
        NearbyGuard.Server = name is null ? null : NetworkLine.AddressOf(name)?.IdnHost ?? name;
        Preferences.Visit(name is null ? null : DataFolder);
        Reminders.Forget();
    }

    static string FolderOf(string server) =>
        Path.Combine(Application.PersistentDataPath, "servers",
            Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(server)), 0, 16));

    /// <summary>
    /// "Laptop" and "laptop:7350" are one server: whoever writes it in another way finds their account under the name that it
    /// first had here. So does everybody whose server is encrypted from one day on. An account that began on an encrypted
    /// line is offered on no open one.
    /// </summary>
    static string NameOf(string typed)
    {
        if (NetworkLine.AddressOf(typed) is not { } address)
            return typed;
        // A folder alone is left by a start that nobody answered. The account may have been made under the next name that was tried.
        return Preferences.Keys.Select(static key => key[(key.LastIndexOf('@') + 1)..]).Where(IsThisServer)
            .OrderBy(known => known != typed).ThenBy(static known => known, StringComparer.Ordinal)
            .FirstOrDefault(static known => Directory.Exists(FolderOf(known)), typed);

        bool IsThisServer(string known) => NetworkLine.AddressOf(known) is { } its
            && (its.Host, its.Port) == (address.Host, address.Port) && (its.Scheme == "http" || address.Scheme == "https");
    }

    static async Task<WebRequest.Reply> Forward(WebRequest.Question question, CancellationToken cancel)
    {
        var call = new WebCall(question.Method, question.Target, question.Body)
        {
            LongestReply = WebCall.LongestFile, Progress = question.Progress,
        };
        foreach (var (name, value) in question.Headers)
            call.With(name, value);
        var reply = await Request(call, cancel);
        return new(reply.Status, reply.Body, reply.Headers);
    }
}
