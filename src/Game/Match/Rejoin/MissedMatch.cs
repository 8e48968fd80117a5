using Harbinet.Protocol.Matches;
using ZivazoV2;

namespace Zivazo;

/// <summary>Tells a player who dropped out and didn't get back in time how the match has ended, and what it has brought.</summary>
public sealed class MissedMatchAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    bool isAsking;

    /// <summary>Where a seat is offered, there is no end to tell of.</summary>
    public override float Priority => AuthorityPriority.MatchRejoin;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!isAsking && !ServiceLocator.MatchHandIn.IsWaiting
            && Services.GetIfExists<ISorvelUserdata>()?.GetDataValue<string>(RejoinNotice.MissedEnd) is { Length: > 0 } matchId)
            Tell(matchId).Forget();
        return AuthorityDirective.Continue;
    }

    async Task Tell(string matchId)
    {
        isAsking = true;
        try
        {
            var request = new EndMatchEventDataInput<CloudOpsMatchResult> { matchId = matchId };
            var answer = await ServerEventHandler.CallEventAsync<EndMatchEventDataInput<CloudOpsMatchResult>, EndMatchEventDataOutput>(
                request, showBlackOverlay: false);
            if (answer.outcomeRewards is { } prize)
                new MissedMatchContext(prize).Show().Forget();
        }
        finally
        {
            isAsking = false;
        }
    }
}

/// <param name="Prize">What the match has brought stands under its outcome; the other outcomes are empty.</param>
/// <param name="Text">Why the player hears of it only now.</param>
public sealed record MissedMatchContext(CurrentMatchPrize Prize, string Text = "match_missed_text") : ISceneContext
{
    public const string SceneName = "MissedMatchPopup";

    /// <summary>
    /// Waits while the player looks for a match or sits at a table, since whoever closes a popup there leaves both; while another match is
    /// told of; and where an invitation wouldn't come either, as over a chest that is being opened.
    /// </summary>
    public async Task Show()
    {
        MatchEndEvents.CatchUp().Forget();
        await Frames.Until(static () =>
            ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true } navigation && navigation.CanNavigate()
            && SceneManager.Find(WaitingRoomPanelSceneController.SceneName) is null
            && SceneManager.Find(MatchSceneController.SceneName) is null
            && SceneManager.Find(SceneName) is null && !ServiceLocator.FriendChallengeController.IsExcluded(SceneManager.ActiveScene.Name));
        ServiceLocator.NavigationSystem.EnqueueNavigation(SceneName, this);
    }

    public string Title =>
        Prize.win is { Length: > 0 } ? "match_missed_won" : Prize.tie is { Length: > 0 } ? "match_missed_tie" : "match_missed_lost";

    public string Gains => string.Join("   ", new[] { (Id: "currency.coins", Icon: "coins"), (Id: "currency.tokens", Icon: "tokens") }
        .Select(good => (Amount: new[] { Prize.win, Prize.tie, Prize.lose }.SelectMany(static outcome => outcome ?? [])
            .Where(reward => reward.id == good.Id).Sum(static reward => reward.amount), good.Icon))
        .Where(static gain => gain.Amount > 0)
        .Select(static gain => $"+{CoreEngineFormatter.FormatNumber(gain.Amount)} <sprite name=\"{gain.Icon}\">"));
}

public sealed class MissedMatchSceneController : PopupSceneController
{
    public TextLabel title = null!, gains = null!, text = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is MissedMatchContext missed)
            (title.Text, gains.Text, text.Text) = (missed.Title.GetLocalization(), missed.Gains, missed.Text.GetLocalization());
    }
}

[Scene(MissedMatchContext.SceneName)]
sealed class MissedMatchScene : PopupScene<MissedMatchSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(MissedMatchSceneController popup) =>
        NoticePanel("rejoin", "match_missed_title".GetLocalization(), popup.Close,
            Column(10,
                Text("", 44, weight: FontWeight.ExtraBold).Layout(height: 60).Out<TextLabel>(label => popup.title = label),
                Text("", 40, Theme.Gain, FontWeight.ExtraBold).Layout(height: 56).Out<TextLabel>(label => popup.gains = label),
                NoticeText("").Layout(height: 90).Out<TextLabel>(label => popup.text = label)),
            SunButton("got_it".GetLocalization(), popup.Close).Named("ok"));
}
