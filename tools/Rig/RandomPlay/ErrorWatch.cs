using System.Text.RegularExpressions;
using Harbinet.Engine;
using Harbinet.Sorvel.Clubs;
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

    /// <summary>Stands in a refusal of which such a notice tells the player. The notice is judged by itself.</summary>
    const string TellsThePlayer = "\"showToast\":true";

    /// <summary>Red notices that answer the player's own doing.</summary>
    static readonly string[] Refusals =
    [
        "NotEnoughCurrencyPurchase", "toast_rateuserror", "username_refused", "invitation_unreadable",
        "other_player_cancelled_challenge", "toast_error_max_friend_limit",
        "club_not_enough_tokens", "club_name_not_valid", "club_name_taken", "club_description_not_valid", "join_request_too_many",
        "market_ingredient_already_bought", "join_request_same_club", "sorvel_clubs_error_share_already_sent",
        "fp_market_ingredient_hard_limit_toast", "too_many_invites_error", "too_many_friends_exception",
        // What somebody else has just made impossible.
        "challengeRefused", "error_in_challenge", "friend_request_gone", "error_accept_join_request",
        "error_decline_join_request", "ingredients_request_refused", "sorvel_clubs_error_unknow", "club_creation_error",
        "cannot_join_club_error_1", "cannot_join_club_error_low_skill", "cw_cant_attack_tower",
        // An event that has ended on an open screen.
        "tournament_over", "plinko_over", "plinko_not_counted", "coupon_factory_over", "adventure_over",
        // The one video that a ticket offers has been watched.
        "video_not_available",
        // Lost with the line, however long ago, and told of on the next screen that needs it.
        BaseSceneController.MissingBundleKey,
    ];

    /// <summary>The log's own lines about such refusals.</summary>
    static readonly string[] LinesOfRefusals = [$"Club update error code: {ClubsError.SHARE_ALREADY_SENT}", "Party not found"];

    readonly Mishaps mishaps;
    double explainedAt;

    public ErrorWatch(Mishaps mishaps)
    {
        this.mishaps = mishaps;
        Log.MessageReceived += Hear;
    }

    public int ReportsOfLosses { get; private set; }

    /// <summary>Parts of further errors that are nobody's fault. They also explain the red notice of the same frame.</summary>
    public string[] Expected { get; set; } = [];

    /// <summary>The first error that nothing explains.</summary>
    public string? Unexpected { get; private set; }

    /// <summary>For a run that goes on after a fault.</summary>
    public void Forget() => Unexpected = null;

    public void Dispose() => Log.MessageReceived -= Hear;

    [GeneratedRegex(@"ServerUnreachableException|The server can't be reached|The server doesn't answer"
        + @"|AppLoadingTimeoutException|open app too long|Couldn't get safe date|Event: \w+ timeout|Get club exception|Request timeout|ExistingPurchasePending")]
    private static partial Regex NamesALoss();

    [GeneratedRegex("ServerErrorException|RpcException|401 Unauthorized|PrizeGoneException|StartMatch not confirmed|Challenge id does not|Television Execute")]
    private static partial Regex NamesALapse();

    void Hear(LogMessage message)
    {
        var text = message.Text;
        if (message.Level is not (LogLevel.Error or LogLevel.Exception) || Array.Exists(LinesOfRefusals, text.Contains)
            || text.Contains(TellsThePlayer) || IsRefusal(text) || (text.Contains(RedNotice) && explainedAt == Time.RealtimeSinceStartup))
            return;
        if (Array.Exists(Expected, text.Contains))
        {
            explainedAt = Time.RealtimeSinceStartup;
            if (Unexpected?.Contains(RedNotice) == true)
                Unexpected = null;
            return;
        }

        if ((mishaps.IsRecent && (NamesALoss().IsMatch(text) || text.Contains(RedNotice)))
            || (mishaps.HasJustSlept && NamesALapse().IsMatch(text)))
            ReportsOfLosses++;
        else
            Unexpected ??= message.Level == LogLevel.Error ? $"{text}\n{message.StackTrace}" : text;
    }

    /// <summary>Only a notice is looked up: while the game ends, the texts have gone.</summary>
    static bool IsRefusal(string text) => text.Contains(RedNotice)
        && Array.Exists(Refusals, key => key.GetLocalization() is { } words && text.Contains(RedNotice + words.Split('{')[0]));
}
