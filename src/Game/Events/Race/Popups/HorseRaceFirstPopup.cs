using System.Collections;
using Harbinet.Club;
using Harbinet.Home;

namespace Harbinet.Events;

/// <param name="rank">The club's place, from 1 on.</param>
/// <param name="stars">How many it has won.</param>
public sealed record HorseRaceWonSceneContext(int rank, int stars) : ISceneContext;

/// <summary>Celebrates a star won in the highest league, and leaves by itself.</summary>
public sealed class HorseRaceFirstPopup : PopupSceneController
{
    public const string SceneName = "HorseRaceWonPopup";

    const string defaultFirstPlaceText = "horse_race_first_desc", festivalFirstPlace = "horse_race_first_desc_v2";
    const string festivalSecondPlace = "horse_race_second_desc_v2", festivalThirdPlace = "horse_race_third_desc_v2";
    const string star = "star", stars = "stars";

    static readonly AnimatorController Moves = new AnimatorController()
        .State("Before")
        .State("First", StarFlight("First", 0.9f))
        .State("SecondAndMore", StarFlight("SecondAndMore", 0.5f))
        .State("End", new AnimationClip("End")
            .Animate<CanvasGroup>("", AnimationCurve.Linear((0, 1), (0.8f, 0)), static (group, alpha) => group.Alpha = alpha))
        .Go(null, "First", on: "First").Go(null, "SecondAndMore", on: "SecondAndMore").Go(null, "End", on: "End");

    public Animator starAnimator = null!;
    public ClubIconFiller yourClubLogo = null!;
    public TextLabel starsWonText = null!;

    bool finished;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        starsWonText.Text = context is not HorseRaceWonSceneContext won ? defaultFirstPlaceText.GetLocalization()
            : (won.rank switch { 1 => festivalFirstPlace, 2 => festivalSecondPlace, _ => festivalThirdPlace })
            .GetLocalization($"{won.stars}\u00a0{(won.stars > 1 ? stars : star).GetLocalization()}");
        starAnimator.Enabled = true;
        starAnimator.SetTrigger(ServiceLocator.RaceManager.CurrentClubFirstPlace < 2 ? "First" : "SecondAndMore");
        // The stars are those of before until the new one lands on the badge.
        if (ServiceLocator.ClubManager.clubData is { logo: { } logo })
            yourClubLogo.FillClub(logo, 0);
        StartRoutine(Leave());
    }

    public override BackButtonData GetBackCustomData() =>
        new(finished ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);

    IEnumerator Leave()
    {
        yield return new WaitForSeconds(7);
        starAnimator.SetTrigger("End");
        yield return new WaitForSeconds(1);
        finished = true;
        ServiceLocator.NavigationSystem.NavigateBackImmediate();
    }

    /// <summary>A star falls onto the badge, whose number goes up.</summary>
    static AnimationClip StarFlight(string name, float delay) => new AnimationClip(name)
        .Animate<RectTransform>("star", AnimationCurve.Smooth((0, 0), (delay, 0), (delay + 0.8f, 1)), static (star, share) =>
            star.AnchoredPosition = Vector2.Lerp(new Vector2(0, 420), Badge, share))
        .Animate<Transform>("star", AnimationCurve.Smooth((0, 0), (delay, 1.5f), (delay + 0.8f, 1), (delay + 0.95f, 0)),
            static (star, size) => star.LocalScale = new Vector3(size, size, 1))
        .Animate<Transform>("badge", AnimationCurve.Smooth((0, 1), (delay + 0.8f, 1), (delay + 1, 1.5f), (delay + 1.25f, 1)),
            static (badge, size) => badge.LocalScale = new Vector3(size, size, 1))
        .Call(delay + 0.85f, static animator =>
        {
            animator.GetComponentInChildren<UpgradeStarNumber>()!.UpgradeNumber();
            animator.GetComponentInChildren<Confetti>()!.Burst(90);
            FXController.Instance?.PlaySound(SoundId.promotion);
        });

    static readonly Vector2 Badge = new(132, -52);

    [Scene(SceneName)]
    sealed class FirstScene : PopupScene<HorseRaceFirstPopup>
    {
        protected override PopupShape? Shape => new(new(980, 1000), 0);

        protected override void SetUp(HorseRaceFirstPopup popup) =>
            (popup.backBehaviour, popup.backgroundBackButton) = (BackBehaviour.Custom, false);

        protected override Element Content(HorseRaceFirstPopup popup) => Area(
                Sunburst.Build(1300).At(new Vector2(0.5f), 0, 80),
                ClubIconFiller.Build(420, isCalm: true).At(new Vector2(0.5f), 0, 80)
                    .Out<ClubIconFiller>(crest => popup.yourClubLogo = crest),
                Picture("clubs/star-badge").Size(150, 150).At(new Vector2(0.5f), Badge.X, Badge.Y).Named("badge").Containing(
                    Text("", 64, Theme.OnSun, FontWeight.ExtraBold).Fill(12, 0, 12, 12).With<UpgradeStarNumber>()
                        .Do(static built => built.GetComponent<UpgradeStarNumber>()!.text = built.GetComponent<TextLabel>()!)),
                Icon("icons/star", 190).At(new Vector2(0.5f), 0, 420).Scaled(0).Named("star"),
                Area().Size(10, 10).At(new Vector2(0.5f), Badge.X, Badge.Y).With<Confetti>(),
                WhiteText("", 50).Size(940, 160).At(new Vector2(0.5f), 0, -320)
                    .Out<TextLabel>(label => (popup.starsWonText, label.Wrapping) = (label, true)))
            .With<CanvasGroup>().With<Animator>(static it => (it.Controller, it.Enabled) = (Moves, false))
            .Out<Animator>(it => popup.starAnimator = it);
    }
}
