namespace Harbinet.ClubWarTower;

// Whose flag hangs on the tower. A flag and the crest on it roll up and down about their pole.
public partial class ClubWarTower
{
    /// <summary>What the announcement of a change waits for, as a share of the time until the flag moves.</summary>
    const float HeadStart = 1.2f;

    public RectTransform? bandieraTransform;
    public SceneObject? yourBandiera, otherBandiera;
    public float bandieraRollDuration = 0.3f, removeOldOwnershipTime = 0.1f, setNewOwnershipTime = 0.1f;

    /// <param name="newOwnership">False shows who led before the player's last attack.</param>
    public void SetOwnership(bool newOwnership)
    {
        SetBandiera(newOwnership);
        SetClubIcon(newOwnership);
    }

    /// <inheritdoc cref="SetOwnership"/>
    public void SetBandiera(bool newOwnership)
    {
        if (!IsBare)
            ShowFlags(LeadOf(newOwnership));
    }

    /// <inheritdoc cref="SetOwnership"/>
    public void SetClubIcon(bool newOwnership)
    {
        if (!IsBare)
            ShowCrest(LeadOf(newOwnership));
    }

    protected virtual void ShowFlags(int lead)
    {
        yourBandiera?.SetActive(lead > 0);
        otherBandiera?.SetActive(lead < 0);
    }

    void ShowFlagOf(int lead)
    {
        ShowFlags(lead);
        ShowCrest(lead);
    }

    void ShowCrest(int lead)
    {
        if (ownerClubIcon is null)
            return;
        var owner = lead > 0 ? DataModel.PlayerClubData : lead < 0 ? DataModel.EnemyClubData : null;
        ownerClubIcon.SceneObject.SetActive(owner is not null);
        if (owner is not null)
            ownerClubIcon.FillClub(owner.ClubLogo, 0, "");
    }

    /// <summary>The old flag rolls up.</summary>
    public Task RemoveOldOwnershipAnimation(Action? callback)
    {
        if (IsBare || bandieraTransform is not { } pole)
            return Task.CompletedTask;
        pole.LocalScale = Vector3.One;
        new Sequence()
            .Insert(removeOldOwnershipTime, pole.TweenScale(new Vector3(1, 0, 1), bandieraRollDuration).SetEase(Ease.InQuad)
                .OnComplete(() => SetOwnership(newOwnership: true)))
            .InsertCallback(removeOldOwnershipTime / HeadStart, () => callback?.Invoke())
            .SetTarget(pole);
        return Frames.Delay(setNewOwnershipTime + 1, this);
    }

    /// <summary>The new flag rolls down.</summary>
    public Task SetNewOwnershipAnimation(Action? callback)
    {
        if (IsBare || bandieraTransform is not { } pole)
            return Task.CompletedTask;
        pole.LocalScale = new Vector3(1, 0, 1);
        SetOwnership(newOwnership: true);
        new Sequence()
            .Insert(setNewOwnershipTime, pole.TweenScale(1, bandieraRollDuration).SetEase(Ease.OutBack))
            .InsertCallback(setNewOwnershipTime / HeadStart, () =>
            {
                FXController.Instance?.PlaySoundSparingly(SoundId.emblemLands);
                callback?.Invoke();
            })
            .SetTarget(pole);
        return Frames.Delay(setNewOwnershipTime + 1, this);
    }

    /// <summary>The flag of whoever led rolls up, and that of the new leader down. Above 0 it is the own club, below 0 the enemy.</summary>
    public void ChangeFlag(int formerLead, int lead)
    {
        if (IsBare || bandieraTransform is not { } pole)
            return;
        ShowFlagOf(formerLead);
        Tweens.Kill(pole);
        pole.LocalScale = Vector3.One;
        var change = new Sequence();
        if (formerLead != 0)
            change.Append(pole.TweenScale(new Vector3(1, 0, 1), bandieraRollDuration).SetEase(Ease.InQuad));
        change.AppendCallback(() =>
        {
            ShowFlagOf(lead);
            pole.LocalScale = new Vector3(1, 0, 1);
            FXController.Instance?.PlaySoundSparingly(SoundId.emblemLands);
        }).Append(pole.TweenScale(1, bandieraRollDuration).SetEase(Ease.OutBack)).SetTarget(pole);
    }

    protected int LeadOf(bool newOwnership) => towerScore is not { } score ? 0
        : (newOwnership ? score.ClubSubScore : score.BeforeLastBattleScore).CompareTo(score.EnemySubScore);
}
