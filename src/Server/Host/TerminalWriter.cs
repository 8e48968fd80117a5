using System.Threading.Channels;

namespace Harbinet.Server.Host;

/// <summary>
/// Lines for whoever runs the server. A terminal that stands still, or a pipe that nobody reads, must not hold up the players: what no
/// longer fits is dropped.
/// </summary>
sealed class TerminalWriter : IAsyncDisposable
{
    const int MostWaiting = 500;

    /// <summary>What has just gone wrong may be why the server ends.</summary>
    static readonly TimeSpan TimeForTheLast = TimeSpan.FromSeconds(1);

    readonly Channel<string> lines =
        Channel.CreateBounded<string>(new BoundedChannelOptions(MostWaiting) { FullMode = BoundedChannelFullMode.DropWrite });
    readonly Task writing;

    public TerminalWriter(TextWriter terminal) => writing = Task.Factory.StartNew(() =>
    {
        foreach (var line in lines.Reader.ReadAllAsync().ToBlockingEnumerable())
            terminal.WriteLine(line);
    }, TaskCreationOptions.LongRunning);

    public void Write(string line) => lines.Writer.TryWrite(line);

    public async ValueTask DisposeAsync()
    {
        lines.Writer.Complete();
        await Task.WhenAny(writing, Task.Delay(TimeForTheLast));
    }
}
