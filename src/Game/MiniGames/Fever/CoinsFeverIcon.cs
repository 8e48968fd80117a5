using BalloonSystem;
using R3;

namespace Harbinet.MiniGames;

/// <summary>Tells how many coins more a table pays in the fever. Grey for a table that takes no part in it.</summary>
public sealed class CoinsFeverIconController : Component
{
    public string coinsFeverIncreaseKey = "coins_fever_choose_table_info", coinsFeverDisabledKey = "coins_fever_choose_table_disabled";
    public Material greyMaterial = Material.Grey;
    public Transform balloonSocket = null!;
    public Image coinsFeverImage = null!;
    public Confetti coinsFeverParticles = null!;
    public SceneObject glow = null!;

    string balloonText = "";

    /// <summary>With the timer of the event below it.</summary>
    public static Element Build() => Area().Size(130, 150).Named("coin fever")
        .Pressable<CoinsFeverIconController>(static icon => icon.OnButtonClicked())
        .With<CoinsFeverIconController>(static it => it.Transform.Build(
            Picture("ui/glow").Size(230, 230).At(new Vector2(0.5f), 0, 20).Do(built => it.glow = built),
            Icon("icons/coin-fever", 108).At(new Vector2(0.5f), 0, 22).Out<Image>(image => it.coinsFeverImage = image),
            Area().With<Confetti>().Out<Confetti>(confetti => it.coinsFeverParticles = confetti),
            Pill("dark", Text("", 25, Theme.Sun, FontWeight.ExtraBold).Fill(-14, 0, -14, 0)).Size(128, 42).At(new Vector2(0.5f, 0), 0, 22)
                .With<TimerController>(static timer => timer.timeFormat = TimeFormatType.Adaptive4Numbers)
                .With<CoinsFeverTimerController>(),
            Point().At(new Vector2(0.5f, 0)).Do(built => it.balloonSocket = built.Transform)));

    public void UpdateGraphics(GameTable table)
    {
        var isActive = table.HasGameFeature(TableGameFeature.CoinFever);
        glow.SetActive(isActive);
        coinsFeverImage.Material = isActive ? null : greyMaterial;
        coinsFeverParticles.SceneObject.SetActive(isActive);
        if (isActive)
            coinsFeverParticles.Burst(8, reach: 220);
        balloonText = isActive
            ? coinsFeverIncreaseKey.GetLocalization(
                CoreEngineFormatter.FormatNumber(ServiceLocator.CoinsFeverDataModel.CalculateCoinsFeverIncrease(table)))
            : coinsFeverDisabledKey.GetLocalization();
    }

    public void OnButtonClicked() =>
        BalloonManager.Show(new BalloonParams(balloonSocket, balloonText, balloonWidth: 600, sortingLayer: "Toast", sortingOrder: 5000)
        {
            TextSize = TextSize.Normal,
            Orientation = Orientation.Down,
            ShowDuration = 5,
            ClosureType = ClosureType.FromAnyInput | ClosureType.FromCode | ClosureType.Automatic,
        });
}

/// <summary>Brings the icon into the chooser when the event runs, and keeps it up with the centred table.</summary>
public sealed class CoinsFeverChooseTableIconController : Component
{
    public CoinsFeverIconController icon = null!;

    IDisposable? following;
    bool isVisible;

    public static Element Build() => Driven<CoinsFeverChooseTableIconController>(static it =>
        CoinsFeverIconController.Build().At(new Vector2(0.5f)).Hidden().Out<CoinsFeverIconController>(icon => it.icon = icon))
        .Size(130, 150);

    public void SetupIcon(bool isEventActive, GameTable currentTable)
    {
        if (isEventActive && !isVisible)
        {
            isVisible = true;
            icon.Transform.LocalScale = new Vector3(0, 0, 1);
            icon.Transform.TweenScale(Vector3.One, 0.2).SetEase(Ease.OutBack);
            icon.SceneObject.SetActive(true);
        }

        icon.UpdateGraphics(currentTable);
    }

    protected override void OnEnable() =>
        following = ServiceLocator.CoinsFeverDataModel.ObserveTableCentered.Subscribe(pair => SetupIcon(pair.IsRunning, pair.Table.Table));

    protected override void OnDisable() => following?.Dispose();
}

/// <summary>Counts down to the end of the fever, or of the time in which it can be prolonged.</summary>
public sealed class CoinsFeverTimerController : Component
{
    IDisposable? following;

    public void SetupTimer(ICoinsFeverClientData? data)
    {
        var timer = GetComponent<TimerController>()!;
        if (data.End is { } end)
            timer.Initialize(end, reset: true);
        timer.StartTimer(GetComponentInChildren<TextLabel>(includeInactive: true)!);
    }

    protected override void OnEnable() => following = ServiceLocator.CoinsFeverDataModel.CoinsFeverData
        .Where(static data => data is not (CoinsFeverInactiveData or CoinsFeverWaitingData)).Subscribe(SetupTimer);

    protected override void OnDisable() => following?.Dispose();
}
