using System.Text;
using Harbinet.Foundation;

namespace Harbinet.Protocol;

public enum EnvelopeKind
{
    /// <summary>To the server, which answers with <see cref="Answer"/> or <see cref="Failure"/> under the same id.</summary>
    Call,

    /// <summary>To the server, without an answer: a match message.</summary>
    Tell,

    Answer,

    /// <summary>The payload is a <see cref="CallFailure"/>.</summary>
    Failure,

    /// <summary>The payload is a <see cref="Notification"/>.</summary>
    Push,

    /// <summary>From the server, by name: a match message, a change of presence, a found match.</summary>
    Event,
}

/// <summary>One message on the socket: the line "Kind id name", then the payload, which is JSON.</summary>
/// <param name="Id">A call's id is unique for the player, and stays the same when the call is sent again.</param>
public sealed record Envelope(EnvelopeKind Kind, string Id, string Name, string Payload)
{
    /// <summary>The most bytes that the server takes in one message or request.</summary>
    public const int MaxSize = 256 * 1024;

    const int MaxWordLength = 100;

    public static Envelope Call(string id, string name, string payload) => new(EnvelopeKind.Call, id, name, payload);

    public static Envelope Tell(string name, string payload) => new(EnvelopeKind.Tell, "", name, payload);

    public static Envelope Event(string name, string payload) => new(EnvelopeKind.Event, "", name, payload);

    public static Envelope Push(Notification notification) => new(EnvelopeKind.Push, "", "", RecordJson.WriteSet(notification));

    public static bool IsWord(string text) => text.Length <= MaxWordLength && !text.AsSpan().ContainsAnyExceptInRange('!', '~');

    /// <summary>Null when the bytes are no envelope.</summary>
    public static Envelope? FromBytes(ReadOnlySpan<byte> bytes)
    {
        var end = bytes.IndexOf((byte)'\n');
        if (end < 0 || Encoding.UTF8.GetString(bytes[..end]).Split(' ') is not [var kindName, var id, var name])
            return null;
        if (!Enum.TryParse<EnvelopeKind>(kindName, out var kind) || !Enum.IsDefined(kind) || !IsWord(id) || !IsWord(name))
            return null;
        return new(kind, id, name, Encoding.UTF8.GetString(bytes[(end + 1)..]));
    }

    public Envelope Answer(string payload) => new(EnvelopeKind.Answer, Id, Name, payload);

    public Envelope Failure(CallFailure failure) => new(EnvelopeKind.Failure, Id, Name, RecordJson.Write(failure));

    public byte[] ToBytes() => Encoding.UTF8.GetBytes($"{Kind} {Id} {Name}\n{Payload}");
}

/// <summary>
/// Why a call was not carried out; <c>status</c> means what it does in HTTP. From 500 on, and with 429, another try may
/// succeed. A feature's refusal is no failure: it is an answer with an "error".
/// </summary>
public sealed record CallFailure(int status, string message)
{
    public const int BadRequest = 400, Unauthorized = 401, Forbidden = 403, NotFound = 404, TooLarge = 413, TooMany = 429, Internal = 500,
        Unavailable = 503, DiskFull = 507;

    public bool IsPassing => status is TooMany or >= Internal;
}

/// <summary>Something that the server says of its own accord; <c>content</c> is JSON.</summary>
public sealed record Notification(
    int code, string content, string id = "", string senderId = "", string subject = "", string createTime = "",
    bool persistent = false);
