using System.Globalization;
using BalloonSystem;

namespace Harbinet.Home;

/// <summary>A badge above the chooser's list while a boost applies. A click explains it.</summary>
public abstract class ChooseTableBooster : Component
{
    public Image boosterImage = null!;
    public TextLabel incrementText = null!;
    public SceneObject glow = null!;
    public string onClickKey = "";
    public Transform balloonPosition = null!;

    /// <summary>All that is seen of it.</summary>
    protected Transform Face => Transform.GetChild(0);

    public static Element Build<T>(string icon, string key, Action<T>? setUp = null) where T : ChooseTableBooster, new() =>
        Area().Size(120, 130).Named(key).With<T>(it =>
        {
            it.onClickKey = key;
            it.Transform.Build(Area(
                Picture("ui/glow").Size(210, 210).At(new Vector2(0.5f), 0, 14).Do(built => it.glow = built),
                Icon(icon, 92).At(new Vector2(0.5f), 0, 18).Out<Image>(image => it.boosterImage = image),
                Pill("dark", WhiteText("", 26, color: Theme.Sun).Fill(-16, 0, -16, 0)).Size(108, 40).At(new Vector2(0.5f, 0), 0, 20)
                    .Out<TextLabel>(label => it.incrementText = label),
                Point().At(new Vector2(0.5f, 0)).Do(built => it.balloonPosition = built.Transform)));
            it.IsShown = false;
            setUp?.Invoke(it);
        }).Pressable<T>(static booster => booster.OnBoosterClicked());

    public abstract void UpdateGraphics();

    public virtual void OnBoosterClicked() => Explain(onClickKey.GetLocalization());

    protected override void OnStart() => UpdateGraphics();

    protected bool IsShown { get => SceneObject.GetOrAdd<HomeSlot>().IsShown; set => SceneObject.GetOrAdd<HomeSlot>().IsShown = value; }

    protected void Explain(string text) => BalloonManager.Show(new BalloonParams(balloonPosition, text, balloonWidth: 600)
    {
        TextSize = TextSize.Normal,
        Orientation = Orientation.Down,
        ClosureType = ClosureType.FromAnyInput | ClosureType.FromCode | ClosureType.Automatic,
    });
}

/// <summary>Doubled coins, by a booster in stock or by a video.</summary>
public sealed class ChooseTableDoubleCoinsBooster : ChooseTableBooster
{
    public SceneObject quantityContainer = null!;
    public SceneObject videoIcon = null!;
    public TextLabel doubleCoinsQuantity = null!;

    GameTable? centred;

    public bool IsLastX2Enabled { get; private set; }

    public static bool HasCoinBoost => Boosters > 0;

    static long Boosters => ServiceLocator.RuzuraDeze?.MatchCoinsBoosterCount ?? 0;

    public static Element Build() =>
        Build<ChooseTableDoubleCoinsBooster>("icons/double-coins", "booster_double_coins", static it => it.Face.Build(
            Badge("").At(Vector2.One, -12, -14).Do(built => it.quantityContainer = built)
                .Out<TextLabel>(label => it.doubleCoinsQuantity = label),
            Icon("icons/video", 48).At(Vector2.One, -12, -14).Do(built => it.videoIcon = built)));

    public void OnTableCentered(SceneObject card)
    {
        centred = card.GetComponent<ChooseTableButtonController>()?.CurrentTable;
        Look();
    }

    public override void UpdateGraphics()
    {
        videoIcon.SetActive(!HasCoinBoost);
        incrementText.Text = $"<size=80%>x</size>{ServiceLocator.MainConfig.videoRewards.chooseTable.coinsMultiplier}";
        quantityContainer.SetActive(HasCoinBoost);
        doubleCoinsQuantity.Text = Boosters.ToString(CultureInfo.InvariantCulture);
        IsShown = IsLastX2Enabled;
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableCenteredEvent, OnTableCentered);
        // A video may double the coins while the same table stays in the middle.
        ListenWhileEnabled(ServiceLocator.ChooserEvents.CoinBoosterAppliedEvent, _ => Look());
    }

    void Look()
    {
        IsLastX2Enabled = centred?.HasX2Enabled() == true;
        UpdateGraphics();
    }
}

/// <summary>What the coins short event adds once the player has won enough matches in a row.</summary>
public sealed class ChooseTableFireEventBooster : ChooseTableBooster
{
    int incrementAmount;

    /// <summary>Counts, unseen, to the fire's end.</summary>
    TimerController alarm = null!;

    public static Element Build() => Build<ChooseTableFireEventBooster>("icons/flame", "booster_fire_event");

    public override void UpdateGraphics()
    {
        var events = ServiceLocator.ShortEventDataGetter;
        incrementAmount = events.RunningFire?.MultiplierPercentage ?? 20;
        incrementText.Text = "<size=80%>+</size>" + "percent".GetLocalization(incrementAmount);
        IsShown = events.RunningFire is not null && events.FireBonus > 0;
        if (events.RunningFire is { } fire)
            alarm.RingAt(fire.PlayInterval.To);
    }

    public override void OnBoosterClicked() => Explain(onClickKey.GetLocalization(incrementAmount));

    protected override void OnWakeUp() => (alarm = SceneObject.AddComponent<TimerController>()).OnEndTimer.AddListener(UpdateGraphics);
}
