namespace Harbinet.MiniGames;

/// <summary>The three tickets come a little after the panel around them, and go before it.</summary>
public sealed class TicketsPanelAnimation : PanelEnterAnimation
{
    public CanvasGroup? additionalCanvasGroup;

    public override void AnimationEnter()
    {
        base.AnimationEnter();
        if (!additionalCanvasGroup.IsPresent())
            return;
        additionalCanvasGroup.Alpha = 0;
        additionalCanvasGroup.TweenFade(1, 0.15);
    }

    public override void AnimationExit(string nextSceneName)
    {
        base.AnimationExit(nextSceneName);
        if (additionalCanvasGroup.IsPresent())
            additionalCanvasGroup.TweenFade(0, 0.1);
    }
}
