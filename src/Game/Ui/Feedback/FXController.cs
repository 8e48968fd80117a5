namespace Zivazo;

/// <summary>The sound effects that the card table uses.</summary>
public enum SoundId
{
    gameWon, gameLost, capot, matchWon, matchLost, giveCard, playCard, messageReceived, declarationMessage, showDeclaration,
    winningDeclaration, yourTurn, zivazo, rezivazo, dixdeder,
}

/// <summary>Silent until the sound effects are in place.</summary>
public static class FXController
{
    public static void PlaySound(SoundId id) { }
}
