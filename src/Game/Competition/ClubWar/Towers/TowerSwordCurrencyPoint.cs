using Zivazo.CurrencyAnimation;

namespace Harbinet.ClubWarTower;

/// <summary>Lets swords grow a tower's score as coins grow a counter: they break its shields first.</summary>
public sealed class TowerSwordCurrencyPoint : CurrencyPoint
{
    public ClubWarTower tower = null!;

    public TowerSwordCurrencyPoint() => initializeAmount = false;

    public override long CurrentAmount
    {
        get => tower.YourScore;
        set
        {
            RaiseScoreFast((int)(value - CurrentAmount));
            base.CurrentAmount = value;
        }
    }

    public void RaiseScoreFast(int scoreToAdd)
    {
        if (scoreToAdd <= 0)
            return;
        var broken = Math.Clamp(tower.ShieldsNumber, 0, scoreToAdd);
        if (broken > 0)
            tower.DestroyShields(broken);
        if (scoreToAdd > broken)
            tower.AddFakeScore(scoreToAdd - broken);
    }
}
