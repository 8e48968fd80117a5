using Harbinet.Account;
using Harbinet.Economy;

namespace Harbinet.Social;

/// <summary>Invites the player to invite friends: what each of them brings, and the link to send them.</summary>
public sealed class ViralUserPopupController : PopupSceneController
{
    public const string SceneName = "ViralUserPopup";

    const float SpinTime = 3, BetweenStops = 0.5f;

    /// <summary>More showings than the schedule has, so that nobody who has shared is asked again.</summary>
    const int AfterShare = 10;

    public SpinningPrizeNumberController prizeController = null!;

    static NativeTextSharer Sharer => ServiceLocator.ReferralLinkSharer.textSharer;

    public void CopyLink() => ServiceLocator.ReferralLinkSharer.ShareReferralLink();

    public void OnShareCompleted()
    {
        var viralUserData = ViralUserAuthority.viralUserData.Value;
        viralUserData.numberOfTimeShown = AfterShare;
        ViralUserAuthority.viralUserData.Value = viralUserData;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Sharer.OnShareComplete += OnShareCompleted;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Sharer.OnShareComplete -= OnShareCompleted;
    }

    protected override void OnStart()
    {
        var reward = Array.Find(ServiceLocator.MainConfig.referralRewards.referrer.rewards,
            static reward => reward.type.Equals("Tokens", StringComparison.OrdinalIgnoreCase));
        prizeController.SpinAnimationToNumber(reward?.value ?? 0, SpinTime, BetweenStops);
    }
}

/// <summary>The check for the popup above. Players open it themselves, so it never shows anything.</summary>
public sealed class ViralUserAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    const string viralUserKey = "Zivazo.VirlaUser";

    public static PersistentJson<ViralUserData> viralUserData => new(viralUserKey, new());

    public override float Priority => AuthorityPriority.ViralUser;

    public AuthorityDirective Execute(EnterPanel entryPoint) => AuthorityDirective.Continue;

    /// <summary>How often the popup was shown, and when.</summary>
    public sealed class ViralUserData
    {
        public int[] nextShowDays = [2, 5, 10, 20, 30];
        public int numberOfTimeShown;
        public string lastShownDate = "";

        public int NextDays => nextShowDays[Math.Min(numberOfTimeShown, nextShowDays.Length - 1)];

        public DateTime LastShownDate
        {
            get => DateTimeUtils.ParseStringToDate(lastShownDate, "O");
            set => lastShownDate = $"{value}";
        }
    }
}
