using System.Diagnostics.CodeAnalysis;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;

namespace Harbinet.Tests.Multiplayer;

/// <summary>
/// Stands between a client and our server, and plays one that does what ours never does: it moves matches, and fails to fill them.
/// </summary>
sealed class ScriptedLine(LocalLine line) : IServerLine
{
    readonly Queue<Envelope> said = [];
    (string From, string To)? moved;

    public LocalLine Line => line;
    public string Key => line.Key;
    public bool IsLocal => true;

    /// <summary>Whether a join of the old id is told where the match has gone; otherwise the client must ask the list.</summary>
    public bool TellsWhere { get; set; } = true;

    /// <summary>Changes what the server says.</summary>
    public Func<MatchMessage, MatchMessage>? Rewrite { get; set; }

    public Task<WebReply> Request(WebCall call, CancellationToken cancel = default) => line.Request(call, cancel);

    public ISocketLine Open(string token, Action? changed = null) => new Socket(this, line.Open(token, changed));

    public void Say(string matchId, long code, string data) =>
        said.Enqueue(
            Envelope.Event(MatchOps.Message, RecordJson.WriteSet(new MatchMessage { matchId = matchId, opCode = code, data = data })));

    /// <summary>From now on the match has another id, and the same label and moves.</summary>
    public void Move(string from, string to) => moved = (from, to);

    static string Named(string matchId) => $"\"matchId\":\"{matchId}\"";

    sealed class Socket(ScriptedLine script, ISocketLine real) : ISocketLine
    {
        public SocketState State => real.State;

        public void Dispose() => real.Dispose();

        public void Send(Envelope envelope)
        {
            if (script.moved is not var (from, to))
                real.Send(envelope);
            else if (!envelope.Payload.Contains(Named(from)))
                real.Send(envelope with { Payload = envelope.Payload.Replace(Named(to), Named(from)) });
            else if (envelope.Name == MatchOps.Join)
                script.said.Enqueue(
                    envelope.Failure(new(CallFailure.NotFound, script.TellsWhere ? $"{{{Named(to)}}}" : MatchOps.NotFound)));
            else if (envelope.Kind == EnvelopeKind.Call)
                script.said.Enqueue(envelope.Answer("{}"));
        }

        public bool TryReceive([NotNullWhen(true)] out Envelope? envelope)
        {
            if (script.said.TryDequeue(out envelope))
                return true;
            if (!real.TryReceive(out envelope))
                return false;
            if (script.moved is var (from, to))
                envelope = envelope with { Payload = envelope.Payload.Replace(Named(from), Named(to)) };
            if (script.Rewrite is { } rewrite && envelope.Name == MatchOps.Message)
                envelope = envelope with { Payload = RecordJson.WriteSet(rewrite(RecordJson.Read<MatchMessage>(envelope.Payload))) };
            return true;
        }
    }
}
