using Harbinet.Economy;

namespace Harbinet.Home;

/// <summary>One kind of booster that raises a table's prize.</summary>
public interface IBoosterAnimationHandler
{
    string BoosterId { get; }

    /// <summary>The higher, the earlier it is shown.</summary>
    int Priority { get; }

    bool IsAvailable(GameTable table);

    BoosterAnimationData GetAnimationData(ChooseTableButtonController button);

    /// <summary>The booster has landed on the card.</summary>
    void OnAnimationCompleted(ChooseTableButtonController button);

    void OnAnimationCancelled();
}

/// <summary>A booster whose icon stands by the tables, and flies from there to a place on the card.</summary>
public abstract class BoosterHandler(string id, int priority, AttractorType landsOn) : Component, IBoosterAnimationHandler
{
    public Sprite sprite = null!;
    public Transform startTransform = null!;
    public Vector2 textOffset;

    public string BoosterId => id;

    public int Priority => priority;

    protected static ChooseTableButtonEvents Channels => ServiceLocator.ChooserEvents;

    public void StartFrom(Image icon) => (sprite, startTransform) = (icon.Sprite!, icon.Transform);

    public abstract bool IsAvailable(GameTable table);

    public BoosterAnimationData GetAnimationData(ChooseTableButtonController button) => new()
    {
        BoosterId = id,
        ParticleSprite = sprite,
        StartPosition = startTransform,
        TargetPosition = TargetOn(button),
        DisplayText = TextFor(button.Table),
        TextOffset = textOffset,
        ParticleFlyTime = 0.75f,
        OnCompleted = () => OnAnimationCompleted(button),
    };

    public abstract void OnAnimationCompleted(ChooseTableButtonController button);

    public void OnAnimationCancelled() => Log.Info($"[{id}] Animation cancelled");

    protected abstract string TextFor(GameTable table);

    protected void Celebrate(ChooseTableButtonController button)
    {
        var target = TargetOn(button);
        var confetti = target.SceneObject.Find("landed")
            ?? Point().At(new Vector2(0.5f)).OutsideLayout().With<Confetti>().Named("landed")(target);
        confetti.GetComponent<Confetti>()!.Burst(10, reach: 260);
    }

    Transform TargetOn(ChooseTableButtonController button) =>
        button.Attractors.FirstOrDefault(attractor => attractor.Type == landsOn)?.TargetTransform ?? button.Transform;
}

public sealed class CoinFeverBoosterHandler() : BoosterHandler("CoinFever", 100, AttractorType.Coins)
{
    static MiniGames.CoinsFeverDataModel Fever => ServiceLocator.CoinsFeverDataModel;

    public override bool IsAvailable(GameTable table) =>
        Fever.IsEventRunning.CurrentValue && table.HasGameFeature(TableGameFeature.CoinFever);

    public override void OnAnimationCompleted(ChooseTableButtonController button)
    {
        Channels.CoinFeverAppliedEvent.RaiseEvent(button.Table.ShortCode, Fever.CalculateCoinsFeverIncrease(button.Table));
        Celebrate(button);
    }

    protected override string TextFor(GameTable table) => $"+{CoreEngineFormatter.FormatNumber(Fever.CalculateCoinsFeverIncrease(table))}";
}

public sealed class DoubleCoinsBoosterHandler() : BoosterHandler("DoubleCoins", 50, AttractorType.Coins)
{
    public override bool IsAvailable(GameTable table) => table.HasX2Enabled();

    public override void OnAnimationCompleted(ChooseTableButtonController button) =>
        Channels.CoinBoosterAppliedEvent.RaiseEvent(button.Table.ShortCode);

    protected override string TextFor(GameTable table) => "x2";
}

/// <summary>More hay for the club's horse.</summary>
public sealed class HayBoosterHandler() : BoosterHandler("HayBooster", 25, AttractorType.Hay)
{
    static RaceManager Race => ServiceLocator.RaceManager;

    public override bool IsAvailable(GameTable table) =>
        Race.IsIngredientEventActive && table.HasGameFeature(TableGameFeature.HorseRaceSpecialIngredient) && Race.HasHayBoosterActive;

    public override void OnAnimationCompleted(ChooseTableButtonController button)
    {
        Channels.HayBoosterAppliedEvent.RaiseEvent(button.Table.ShortCode, Race.GetHayBoosterIncreasePercentage());
        Celebrate(button);
    }

    protected override string TextFor(GameTable table) => "+" + "percent".GetLocalization(Race.GetHayBoosterIncreasePercentage());
}
