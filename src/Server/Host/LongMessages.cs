namespace Harbinet.Server.Host;

/// <summary>
/// Bounds what all long messages hold together, from their second part until their turn is over. Where too many are there already, the rest of
/// one waits on the wire. Nearly all that games send is short, and waits for nothing here.
/// </summary>
sealed class LongMessages
{
    const int Most = 48;

    /// <summary>Whoever sends one so slowly would keep its place from others.</summary>
    public static readonly TimeSpan LongestArrival = TimeSpan.FromMinutes(1);

    readonly SemaphoreSlim places = new(Most);

    /// <returns>The message's place, to be given up once.</returns>
    public async Task<IDisposable> Enter(Allowance sender, CancellationToken cancel)
    {
        await sender.LongMessages.WaitAsync(cancel);
        try
        {
            await places.WaitAsync(cancel);
        }
        catch (OperationCanceledException)
        {
            sender.LongMessages.Release();
            throw;
        }

        return new Place(() =>
        {
            places.Release();
            sender.LongMessages.Release();
        });
    }

    sealed class Place(Action leave) : IDisposable
    {
        public void Dispose() => leave();
    }
}
