using System.Text.RegularExpressions;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.RandomPlay;

/// <summary>
/// Reads the game's log. An error is the expected word of a loss only if there was one a moment ago, and if it names the loss as
/// its cause or is the notice to the player. Whatever else trips over a lost connection is a fault.
/// </summary>
sealed partial class ErrorWatch : IDisposable
{
    /// <summary>Every red notice is logged, after these words.</summary>
    const string RedNotice = "Toast exception ";

    /// <summary>Red notices that answer the player's own doing.</summary>
    static readonly string[] Refusals = ["NotEnoughCurrencyPurchase", "club_not_enough_tokens", "username_refused"];

    readonly Mishaps mishaps;

    public ErrorWatch(Mishaps mishaps)
    {
        this.mishaps = mishaps;
        Log.MessageReceived += Hear;
    }

    public int ReportsOfLosses { get; private set; }

    /// <summary>The first error that nothing explains.</summary>
    public string? Unexpected { get; private set; }

    public void Dispose() => Log.MessageReceived -= Hear;

    [GeneratedRegex(@"ServerUnreachableException|The server can't be reached|The server doesn't answer"
        + @"|AppLoadingTimeoutException|open app too long|Couldn't get safe date|Event: \w+ timeout")]
    private static partial Regex NamesALoss();

    void Hear(LogMessage message)
    {
        var text = message.Text;
        if (message.Level is not (LogLevel.Error or LogLevel.Exception) || Array.Exists(Refusals, key => text.EndsWith(RedNotice + key.GetLocalization())))
            return;
        if (mishaps.IsRecent && (NamesALoss().IsMatch(text) || text.Contains(RedNotice)))
            ReportsOfLosses++;
        else
            Unexpected ??= message.Level == LogLevel.Error ? $"{text}\n{message.StackTrace}" : text;
    }
}
