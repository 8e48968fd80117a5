using System.Globalization;
using BalloonSystem;
using R3;

namespace Harbinet.Events;

/// <summary>How much hay the player has. Once it is shown, a balloon says when the hay will be gone.</summary>
public sealed class HorseRaceHayIconController : Component
{
    const string HayExpiresInLocalizationKey = "hay_resets_in";

    public TextLabel? hayAmount;
    public Vector2 balloonOffset;
    public StepSequencePlayer balloonSequencer = null!;
    public bool autoShowBalloon = true;

    IDisposable? _subscriptions;

    /// <summary>The time until the end of the event.</summary>
    public static TimeSpan Difference =>
        (ServiceLocator.RaceManager.IngredientEventData?.To ?? DateTime.MinValue) - ServiceLocator.NowProvider.UtcNow;

    public static Element Build() => Pill("dark", IconAndText("icons/hay", 56, null, WhiteText("", 36))).Size(170, 62).Named("hay-amount")
        .With<HorseRaceHayIconController>(static it =>
        {
            it.hayAmount = it.GetComponentInChildren<TextLabel>(includeInactive: true);
            it.balloonSequencer = it.SceneObject.AddComponent<StepSequencePlayer>(player =>
                player.Steps.Add(new("", _ => new Sequence().AppendInterval(0.8).AppendCallback(it.ShowHayBallon))));
        })
        .Pressable<HorseRaceHayIconController>(static it => it.ShowHayBallon());

    public void Setup(int amount)
    {
        if (amount < 1)
            KillSequence();
        hayAmount?.Text = amount.ToString(CultureInfo.InvariantCulture);
    }

    public void KillSequence() => balloonSequencer.Stop();

    public void ShowHayBallon()
    {
        if (Difference <= TimeSpan.Zero)
        {
            KillSequence();
            return;
        }

        BalloonManager.Show(new BalloonParams(
            Transform, HayExpiresInLocalizationKey.GetLocalization(Difference.ToTimerFormat(TimeFormatType.Adaptive4Numbers)),
            sortingLayer: "Toast", sortingOrder: 5000)
        {
            TextSize = TextSize.Normal, Offset = balloonOffset, Orientation = Orientation.Up,
            ClosureType = ClosureType.Automatic, ShowDuration = 4,
        });
    }

    protected override void OnEnable()
    {
        if (autoShowBalloon)
            balloonSequencer.Play();
        if (hayAmount is not null)
            _subscriptions = ServiceLocator.RaceManager.ObserveSpecialIngredientAmount().Subscribe(Setup);
    }

    protected override void OnDisable()
    {
        KillSequence();
        _subscriptions?.Dispose();
    }
}

/// <summary>Says what hay is good for.</summary>
public sealed class HorseRaceHayInfoBarControllersto : Component
{
    const string HayInfoNotInClub = "hay_info_not_in_club", HayInfoInClub = "hay_info_in_club",
        HayInfoInClubNoHay = "hay_info_in_club_no_hay";

    public TextLabel infoText = null!;

    IDisposable? _subscriptions;

    public static Element Build() => Text("", 30, Theme.Mist, wrap: true).Named("hay-info")
        .With<HorseRaceHayInfoBarControllersto>(static bar => bar.infoText = bar.GetComponent<TextLabel>()!);

    public void UpdateInfoText(int amount) => infoText.Text = (ServiceLocator.ClubManager.clubData is null ? HayInfoNotInClub
        : amount > 0 ? HayInfoInClub
        : HayInfoInClubNoHay).GetLocalization();

    protected override void OnEnable() =>
        _subscriptions = ServiceLocator.RaceManager.ObserveSpecialIngredientAmount().Subscribe(UpdateInfoText);

    protected override void OnDisable() => _subscriptions?.Dispose();
}
