using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Harbinet.Foundation;
using Harbinet.Protocol;

namespace Harbinet.Bench;

/// <summary>Many accounts with altered games. Each asks for the same without a pause, and comes back whenever it is cut off.</summary>
static partial class Horde
{
    public const string Mode = "--horde";

    /// <summary>In a request these stand for the account's number, and for an id that nobody has.</summary>
    public const string Number = "-987654321", NewId = "@new";

    const int AtOnce = 2;

    static readonly TimeSpan TimeToReconnect = TimeSpan.FromMilliseconds(50), Glance = TimeSpan.FromMilliseconds(2);

    /// <param name="secrets">Of devices that have accounts already.</param>
    public static AttackProcess Start(string address, IEnumerable<string> secrets, params Envelope[] calls) =>
        new(Mode, address, RecordJson.Write(
            new Orders
            {
                secrets = [.. secrets],
                names = [.. calls.Select(static call => call.Name)],
                requests = [.. calls.Select(static call => call.Payload)]
            }));

    public static int Run(string address)
    {
        var (line, orders) = (NetworkLine.To(address)!, RecordJson.Read<Orders>(Console.ReadLine()!));
        var resting = new ConcurrentQueue<Attacker>(orders.secrets.Select((secret, number) => new Attacker(line, secret, number, orders)));
        using var flood = new Flood(orders.secrets.Length, async _ =>
        {
            resting.TryDequeue(out var next);
            await next!.Ask();
            resting.Enqueue(next);
        });
        return AttackProcess.Obey(flood);
    }

    [GeneratedRegex(NewId)]
    private static partial Regex NewIds();

    sealed class Orders
    {
        public string[] secrets = [], names = [], requests = [];
    }

    sealed class Attacker(IServerLine line, string secret, int number, Orders orders)
    {
        readonly string token = Enemy.SignIn(line, secret).token;
        ISocketLine? socket;
        int waiting, sent;

        /// <summary>Sends the next call as soon as it may.</summary>
        public async Task Ask()
        {
            while (true)
            {
                if (socket is null || socket.State > SocketState.Open)
                {
                    socket?.Dispose();
                    await Task.Delay(TimeToReconnect);
                    (socket, waiting) = (line.Open(token), 0);
                }

                while (socket.TryReceive(out var heard))
                    waiting -= heard.Kind is EnvelopeKind.Answer or EnvelopeKind.Failure ? 1 : 0;
                if (socket.State == SocketState.Open && waiting < AtOnce)
                    break;
                await Task.Delay(Glance);
            }

            var call = sent++ % orders.names.Length;
            var request = orders.requests[call].Replace(Number, $"{number}");
            socket.Send(Envelope.Call($"{Guid.NewGuid()}", orders.names[call], NewIds().Replace(request, static _ => $"{Guid.NewGuid()}")));
            waiting++;
        }
    }
}
