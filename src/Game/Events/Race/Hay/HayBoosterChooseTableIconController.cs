using Harbinet.Home;
using R3;

namespace Harbinet.Events;

/// <summary>The race's booster on the chooser: that of hay while hay counts, else the donation magnet.</summary>
public sealed class HayBoosterChooseTableIconController : Component
{
    public HorseRaceHayBoosterController? hayBoosterIcon;
    public SceneObject? donationMagnetIcon;
    public ChooseTableCenteredEvent chooseTableCenteredEvent = ServiceLocator.ChooserEvents.ChooseTableCenteredEvent;

    IDisposable? _disposable;
    bool _isVisible;

    public static Element Build() =>
        Area().Size(120, 130).Named("race-boosters").With<HayBoosterChooseTableIconController>(static it => it.Transform.Build(Area(
                HorseRaceHayBoosterController.Build().At(new Vector2(0.5f)).Hidden()
                    .Out<HorseRaceHayBoosterController>(icon => it.hayBoosterIcon = icon),
                DonationMagnetBooster.Build().At(new Vector2(0.5f)).Do(icon => it.donationMagnetIcon = icon)).Named("icons")))
            .With<HorseRaceBlocker>(static race => (race.featureId, race.gameObjectsForEnabled) =
                (nameof(FeatureBlockList.horseRace), [race.Transform.Find("icons")!.SceneObject]));

    public void SetupIcon(GameTable? table)
    {
        var isHayTime = ServiceLocator.RaceManager.IsIngredientEventActive;
        donationMagnetIcon?.SetActive(!isHayTime);
        if (hayBoosterIcon is not { } hay)
            return;
        if (isHayTime && !_isVisible)
        {
            _isVisible = true;
            hay.Transform.LocalScale = Vector3.Zero;
            hay.Transform.TweenScale(1, 0.2).SetEase(Ease.OutBack).OnStart(() => hay.SceneObject.SetActive(true));
        }

        hay.UpdateGraphics(table);
    }

    protected override void OnEnable() => _disposable = chooseTableCenteredEvent.ToObservable()
        .Subscribe(card => SetupIcon(card.GetComponent<ChooseTableButtonController>()?.CurrentTable));

    protected override void OnDisable() => _disposable?.Dispose();

    /// <summary>The event may end while the chooser is open, and its booster can't be bought any more.</summary>
    protected override void OnUpdate()
    {
        if (!_isVisible || ServiceLocator.RaceManager.IsIngredientEventActive)
            return;
        _isVisible = false;
        hayBoosterIcon!.SceneObject.SetActive(false);
        donationMagnetIcon?.SetActive(true);
    }
}
