namespace Harbinet.Server;

/// <summary>
/// What each account may still ask of the loop, over whatever sockets and requests: so many messages a second, of which some can be
/// saved up. A turn that takes long counts for as many as could have been taken meanwhile.
/// </summary>
sealed class Allowances(TimeProvider clock, int messagesPerSecond)
{
    /// <summary>Enough for a game's start on a server that has just been started itself, and compiles what it is asked for.</summary>
    const double SavedSeconds = 90;

    const int FewAccounts = 10_000;

    /// <summary>With 50 messages a second, an account that asks without a pause has half a percent of the loop.</summary>
    static readonly TimeSpan TimeOfMessage = TimeSpan.FromMilliseconds(0.1);

    readonly Dictionary<string, (double Left, long At)> accounts = [];
    int mostRemembered = FewAccounts;

    /// <summary>Counts a message; false when nothing is left for it.</summary>
    public bool Take(string account) => Spend(account, 1) > 0;

    /// <summary>
    /// Counts a new socket as a second's messages, since everything is sent to it anew. Whoever was cut off comes back when there
    /// is something left to do with it.
    /// </summary>
    public bool TakeSocket(string account)
    {
        if (accounts.TryGetValue(account, out var known) && Renewed(known) <= messagesPerSecond)
            return false;
        Spend(account, messagesPerSecond);
        return true;
    }

    public void Charge(string account, TimeSpan taken) => Spend(account, taken / TimeOfMessage);

    /// <returns>What was left before.</returns>
    double Spend(string account, double messages)
    {
        if (accounts.Count > mostRemembered)
            ForgetRested();
        var left = accounts.TryGetValue(account, out var known) ? Renewed(known) : messagesPerSecond * SavedSeconds;
        accounts[account] = (left > 0 ? left - messages : left, clock.GetTimestamp());
        return left;
    }

    void ForgetRested()
    {
        foreach (var (account, known) in accounts)
            if (Renewed(known) >= messagesPerSecond * SavedSeconds)
                accounts.Remove(account);
        // Where thousands play, few have rested, and looking at all of them for each message would hold everybody up.
        mostRemembered = Math.Max(FewAccounts, accounts.Count * 2);
    }

    double Renewed((double Left, long At) known) =>
        Math.Min(messagesPerSecond * SavedSeconds, known.Left + clock.GetElapsedTime(known.At).TotalSeconds * messagesPerSecond);
}
