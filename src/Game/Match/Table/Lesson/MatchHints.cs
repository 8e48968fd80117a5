using System.Collections;
using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>A word from the host on a new player's turns, each once in a match. It holds nothing up and takes no press.</summary>
public sealed class MatchHints : TableGuide
{
    readonly HashSet<string> given = [];
    Routine? shown;
    Func<bool> isAsking = static () => false;
    int matchAmount;
    int seconds;

    /// <summary>Each mode has its first matches. The running one is counted from its start.</summary>
    bool IsPlayerNew => ServiceLocator.RuzuraDeze?.Statistics.Total is { } total
        && (Game.GameState.gameMode == GameMode.Coinche ? total.PlayCoinche : total.PlayZivazo) is > 0 and var played
        && played <= matchAmount;

    public void Limit(int matchAmount, int seconds) => (this.matchAmount, this.seconds) = (matchAmount, seconds);

    public override IEnumerator Explain(GuideMoment moment, Func<bool> isAsking)
    {
        if (matchAmount == 0 || !IsPlayerNew || !isAsking() || Game.GameState.currentPlayerId != Me)
            yield break;
        if (HintChoice.For(moment, Game.GameState).FirstOrDefault(given.Add) is not { } key)
            yield break;
        shown?.Stop();
        this.isAsking = isAsking;
        shown = StartRoutine(ShowWhenQuiet(key));
    }

    /// <summary>What the table has to say of the player's turn stands in the same place, and comes first.</summary>
    IEnumerator ShowWhenQuiet(string key)
    {
        while (Table.Notice.IsSpeaking)
            yield return null;
        var hint = StartRoutine(Announcer.ShowBriefly(Hint(key)(Table.Panels), seconds));
        try
        {
            while (hint.IsRunning && !Table.Notice.IsSpeaking)
                yield return null;
        }
        finally
        {
            hint.Stop();
        }
    }

    /// <summary>Once the player has answered, the hint would seem to be about the next turn.</summary>
    protected override void OnUpdate()
    {
        if (shown is { IsRunning: true } && !isAsking())
            shown.Stop();
    }

    /// <summary>Over the foot of the hand: the eyes are there, and no card needs it.</summary>
    internal static Element Hint(string key) => Area(
            Around("ui/shadow-button", 0.45f, 0.6f),
            Picture("ui/balloon").Fill(),
            Window(Icon("hosts/host-welcome", 300).At(new Vector2(0.5f, 1), pivot: new Vector2(0.5f, 1)))
                .Size(100, 144).At(Vector2.Zero, 90, 12, new Vector2(0.5f, 0)),
            Text(key.GetLocalization(), 34).Fill(160, 8, 30, 0))
        .Size(1000, 104).In(new(0.5f, 0, 0, 72), new(0.5f, 0, 0, 58)).Named("hint");
}
