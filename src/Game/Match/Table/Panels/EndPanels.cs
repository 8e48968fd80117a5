namespace ZivazoV2;

/// <summary>The points of a finished deal, line by line, and the result of the match.</summary>
public sealed class EndPanels : TablePanel
{
    public bool IsDealShown { get; private set; }

    /// <summary>Answers when the player closes it, or by itself when the central timer has run out.</summary>
    public void ShowDeal(EndOfDeal deal, Action answer) { }

    public void ShowMatch(EndMatchPanelArgs args) { }

    public void UpdateMatch(EndMatchPanelArgsUpdate update) { }

    public void SetUpTimer(int maximum, int current) { }

    public void SetTime(int seconds) { }
}
