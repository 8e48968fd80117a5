using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>A rule of the war's panel. It asks nothing but the war's data, and keeps nothing but what was shown before.</summary>
public abstract class ClubWarAuthority : Authority, IEntryPointClubWarHandler
{
    public float priority;

    public override float Priority => priority;

    public virtual (AuthorityDirective Directive, IClubWarTowerAuthorityResult Result) Execute(IClubWarDataModel dataModel) =>
        (IsDue(dataModel) ? AuthorityDirective.Break : AuthorityDirective.Continue,
            new ClubWarTowerAuthorityResult { AuthorityAction = GetType().Name });

    protected abstract bool IsDue(IClubWarDataModel war);

    protected static bool IsOver(IClubWarDataModel war) =>
        war is { WarState: ClubWarState.ConcludedAndRedeemable, CampaignState: ClubWarCampaignState.Running or ClubWarCampaignState.ConcludedButVisible };
}

public sealed class ClubWarEndedAuthority : ClubWarAuthority
{
    protected override bool IsDue(IClubWarDataModel war) => IsOver(war);
}

public sealed class ClubWarTutorialAuthority : ClubWarAuthority
{
    protected override bool IsDue(IClubWarDataModel war) => !war.HasDoneTutorial;
}

/// <summary>Offers shields once in the life of this device. Only the older war asks it.</summary>
public sealed class ClubWarShieldPopupOpenAuthority : ClubWarAuthority
{
    public const string PpKey = "[ClubWarShieldPopupOpenAuthority]Viewed";

    protected override bool IsDue(IClubWarDataModel war)
    {
        if (!war.CanShowShieldPopup || Preferences.HasKey(PpKey) || war.ShieldPurchasability != TowerClubWarShieldPurchasability.Enabled)
            return false;
        Preferences.SetInt(PpKey, 0);
        return true;
    }
}

/// <summary>
/// Goals wait to be redeemed after the war, or all of them have been, which is told once in each war. Only the older one asks it.
/// </summary>
public sealed class ClubWarPersonalGoalsConcludedAuthority : ClubWarAuthority
{
    /// <summary>Keeps the id of the war that was asked for last.</summary>
    public const string PpKey = "[ClubWarPersonalGoalsConcludedAuthority]LastScore";

    public override (AuthorityDirective Directive, IClubWarTowerAuthorityResult Result) Execute(IClubWarDataModel dataModel)
    {
        var isDue = IsDue(dataModel);
        return (isDue ? AuthorityDirective.Break : AuthorityDirective.Continue, new ClubWarTowerPersonalGoalsAuthorityResult
        {
            AuthorityAction = GetType().Name, isWarEnded = isDue && HasLeft(dataModel), hasPrizeToRedeem = isDue,
        });
    }

    protected override bool IsDue(IClubWarDataModel war)
    {
        var (steps, warId) = (war.PersonalGoalsSteps, war.WarId ?? "");
        var isNew = Preferences.GetString(PpKey) != warId;
        Preferences.SetString(PpKey, warId);
        return HasLeft(war) || (isNew && steps.All(war.HasRedeemedPrize));
    }

    static bool HasLeft(IClubWarDataModel war) =>
        IsOver(war) && war.PersonalGoalsSteps.Any(step => step.unlockPoints <= war.CurrentScore && !war.HasRedeemedPrize(step));
}
