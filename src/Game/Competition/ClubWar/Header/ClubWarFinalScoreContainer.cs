namespace Harbinet.ClubWarTower;

/// <summary>What both clubs had on one tower when the war ended.</summary>
public sealed class ClubWarFinalScoreContainer : Component
{
    public RectTransform scoreTransform = null!;
    public CanvasGroup? scoreCanvasGroup;
    public TowerScorePair scores = null!;
    public float initialScale = 1.1f, finalScale = 0.62f, duration = 0.25f, finalFade = 1, interAnimationDelay = 0.2f;

    /// <param name="isSpecial">The tower in the north is told first.</param>
    public void Fill(int towerIndex, int yourScore, int otherScore, bool isSpecial, bool reveal)
    {
        scores.Show(yourScore, otherScore);
        if (reveal)
            RevealTransform(isSpecial ? 0 : interAnimationDelay * (towerIndex + 1));
    }

    public void HideScore() => scoreCanvasGroup?.Alpha = 0;

    void RevealTransform(float delay)
    {
        if (scoreCanvasGroup is not null)
        {
            Tweens.Kill(scoreCanvasGroup);
            scoreCanvasGroup.Alpha = 0;
            scoreCanvasGroup.TweenFade(finalFade, duration).SetDelay(delay);
        }

        Tweens.Kill(scoreTransform);
        scoreTransform.LocalScale = new Vector3(initialScale);
        scoreTransform.TweenScale(finalScale, duration).SetDelay(delay).SetEase(Ease.OutQuad);
    }
}
