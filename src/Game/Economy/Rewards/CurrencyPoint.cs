using Harbinet.Economy;

namespace Zivazo.CurrencyAnimation;

/// <summary>Where the particles of one reward land, and the amount that grows with them.</summary>
public class CurrencyPoint : Component
{
    public string? rewardId;

    /// <summary>A word before the amount.</summary>
    public string? preLocKey;

    public TextLabel? text;
    public Transform? target;

    /// <summary>Begins with the inventory's balance.</summary>
    public bool initializeAmount = true;

    public Transform Target => target.OrNull() ?? Transform;

    public virtual long CurrentAmount
    {
        get;
        set
        {
            field = value;
            text?.Text =
                (string.IsNullOrEmpty(preLocKey) ? "" : preLocKey.GetLocalization() + " ") + CoreEngineFormatter.FormatNumber(value);
        }
    }

    public virtual bool MatchReward(string? rId) => (rewardId ?? "") == (rId ?? "");

    protected override void OnEnable() => RewardGainedAnimationManager.Add(this);

    protected override void OnDisable() => RewardGainedAnimationManager.Remove(this);

    protected override void OnStart()
    {
        if (initializeAmount)
            CurrentAmount = Balances.Of(rewardId ?? "");
    }
}
