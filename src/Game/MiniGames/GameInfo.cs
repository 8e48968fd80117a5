namespace Harbinet.MiniGames;

/// <summary>The popup that tells how a game is played, and its odds.</summary>
static class GameInfo
{
    public static readonly PopupShape Shape = PopupShape.OfHeight(1210);

    /// <param name="game">Its texts are "GAME_info_1" to 3 and "GAME_odds".</param>
    /// <param name="numbers">What the texts take.</param>
    /// <param name="pictures">One for each of the three lines.</param>
    public static Element Build(
        PopupSceneController popup, string titleKey, string game, object[] numbers, params Element[] pictures) =>
        PopupPanel(titleKey.GetLocalization(), popup.Close, false,
    [
        .. pictures.Select((picture, line) => Well(
            picture.At(new Vector2(0, 0.5f), 116, 0, new Vector2(0.5f)),
            Text($"{game}_info_{line + 1}".GetLocalization(numbers), 34, align: TextAlignment.CapitalLeft, wrap: true).Fill(230, 12, 30, 12)
        ).Top(218, 92 + line * 234, 54)),
        Text($"{game}_odds".GetLocalization(numbers), 30, Theme.Muted, wrap: true).Top(200, 794, 60),
        SunButton("got_it".GetLocalization(), popup.Close, size: Theme.MainButtonText).Named("ok").Bottom(126, 52, 160),
    ]);
}
