using Harbinet.Club;
using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;

namespace Harbinet.Events;

/// <summary>
/// Three steps for the lower, the present and the higher league. The own crest jumps to where it belongs and gets a new rim there.
/// </summary>
public sealed class LeagueLadder : Component
{
    /// <summary>From the trigger until everything has come to rest.</summary>
    public const float Duration = 3.2f;

    const float CrestDelay = 0.6f, JumpTime = 0.5f;

    /// <summary>Where crests stand on the steps, from the upper left corner of the picture.</summary>
    static readonly Vector2[] Steps = [new(156, -248), new(400, -144), new(644, -40)];

    public ClubIconFiller before = null!, after = null!;
    public RectTransform crests = null!;
    public SceneObject flash = null!, rays = null!;

    /// <summary>Two for each step that the own club leaves free.</summary>
    public RectTransform[] others = [];

    public HorseTemplateController horse = null!;
    public Image ribbon = null!;
    public Confetti confetti = null!;
    public TextLabel placeText = null!;
    public SceneObject[] wells = [];
    public TextLabel[] gains = [];

    /// <summary>The wells with what was won take room.</summary>
    public bool HasGains { get; private set; }

    /// <summary>Puts everything where the week has left it.</summary>
    public void Prepare(RaceResut result, int place, RewardAmount[] rewards)
    {
        ribbon.Sprite =
            Sprites.Get(result switch { RaceResut.Win => "ui/ribbon-coral", RaceResut.Lost => "ui/ribbon-dark", _ => "ui/ribbon-teal" });
        rays.SetActive(result == RaceResut.Win);
        placeText.Text = place is > 0 and < int.MaxValue ? "race_finished_place".GetLocalization(place) : "";
        horse.Color = ClubColors.Of(ServiceLocator.ClubManager.clubData?.logo);
        horse.horseAnimator.SetTrigger(result switch { RaceResut.Win => "Win", RaceResut.Lost => "Lost", _ => "Idle" });

        var prizes = new PrizeContainer(rewards).Prizes;
        HasGains = prizes.Count > 0;
        GetComponentInParent<PopupFrame>()?.FindPlace();
        for (var i = 0; i < wells.Length; i++)
        {
            wells[i].SetActive(i < prizes.Count);
            gains[i].Text = i < prizes.Count
                ? $"<sprite name=\"{(prizes[i].RedeemableType == RedeemableType.Tokens ? "tokens" : "coins")}\"> +{prizes[i].Text}"
                : "";
        }

        crests.AnchoredPosition = Steps[1];
        after.SceneObject.SetActive(false);
        flash.Transform.LocalScale = Vector3.Zero;
        foreach (var other in others)
            other.LocalScale = Vector3.Zero;
    }

    /// <param name="name">"promoted", "demoted" or "tied".</param>
    public void SetTrigger(string name)
    {
        var goal = name switch { "promoted" => 2, "demoted" => 0, _ => 1 };
        FXController.Instance?.PlaySound(
            goal switch { 2 => SoundId.promotion, 0 => SoundId.relegation, _ => SoundId.infoPopup }, CrestDelay);
        if (goal == 1)
            crests.TweenPunchPosition(new Vector3(0, 26, 0), JumpTime, 0).SetDelay(CrestDelay);
        else
            Jump(Steps[goal]);
        Tweens.Call(CrestDelay + JumpTime, () => Land(goal)).SetTarget(this);

        int[] free = [.. new[] { 0, 1, 2 }.Where(step => step != goal)];
        for (var i = 0; i < others.Length; i++)
        {
            others[i].AnchoredPosition = Steps[free[i % free.Length]];
            others[i].TweenScale(1, 0.3).SetEase(Ease.OutBack).SetDelay(CrestDelay + JumpTime + 0.5 + 0.15 * i);
        }
    }

    protected override void OnDestroy() => Tweens.Kill(this);

    /// <summary>In an arc.</summary>
    void Jump(Vector2 goal)
    {
        var (from, share) = (crests.AnchoredPosition, 0f);
        Tweens.To(() => share, value =>
        {
            share = value;
            crests.AnchoredPosition = Vector2.Lerp(from, goal, value) + new Vector2(0, 130 * 4 * value * (1 - value));
        }, 1, JumpTime).SetDelay(CrestDelay).SetEase(Ease.InOutSine).SetTarget(crests);
    }

    void Land(int goal)
    {
        before.SceneObject.SetActive(false);
        after.SceneObject.SetActive(true);
        crests.TweenPunchScale(new Vector3(0.16f, 0.16f, 0), 0.35, 0);
        if (goal == 1)
            return;
        flash.Transform.TweenScale(1.5f, 0.2).SetEase(Ease.OutQuad);
        flash.Transform.TweenScale(0, 0.3).SetDelay(0.2);
        if (goal == 2)
            confetti.Burst(70);
    }
}
