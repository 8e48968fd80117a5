namespace Zivazo;

/// <summary>Hands in how a match has ended.</summary>
public sealed class MatchHandIn : KeptResult<EndMatchEventDataInput<CloudOpsMatchResult>, EndMatchEventDataOutput>
{
    protected override string Game => "match";

    /// <summary>Whoever still sits at the table sees it there.</summary>
    protected override void TellLate(EndMatchEventDataOutput answer)
    {
        if (answer.outcomeRewards is { } prize && SceneManager.Find(MatchSceneController.SceneName) is null)
            new MissedMatchContext(prize, "match_late_text").Show().Forget();
    }

    protected override void TellRefusal() => ToastManager.ShowLocalized("match_not_counted", ToastType.Info);
}
