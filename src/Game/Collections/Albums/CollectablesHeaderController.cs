using Harbinet.Economy;

namespace Harbinet.Collections;

public enum CollectablesHeaderStatus
{
    InProgress = 0,
    Reedemable = 1,

    /// <summary>The last gift was collected only recently.</summary>
    Waiting = 2,
}

/// <summary>The gift that stickers of any kind fill.</summary>
public sealed class CollectablesHeaderController : Component
{
    const string LastValueKey = "CollectiblesLastValue";

    SceneObject inProgressContainer = null!, redeemableContainer = null!, waitingContainer = null!;
    BarFillerV2 collectiblesSlider = null!;
    Button redeemPrizeButton = null!;
    TimerController nextPrizeTimer = null!;
    TextLabel subtitleText = null!, collectablesAmountText = null!, stickersObtainedText = null!;
    Transform content = null!;
    Action onPrizeClicked = null!, onTimerEnded = null!;

    public CollectablesHeaderStatus Status
    {
        get;
        set
        {
            field = value;
            inProgressContainer.SetActive(value == CollectablesHeaderStatus.InProgress);
            redeemableContainer.SetActive(value == CollectablesHeaderStatus.Reedemable);
            waitingContainer.SetActive(value == CollectablesHeaderStatus.Waiting);
            redeemPrizeButton.Interactable = true;
        }
    }

    static CollectiblesDataGetter Albums => ServiceLocator.CollectiblesDataGetter;

    public static Element Build() => Driven<CollectablesHeaderController>(static header => DarkPlate(
        Area(Present()).In(new(0, 0.5f, 250, 6), new(0.5f, 1, 0, -394)),
        Area(
            Title("collectables_gift".GetLocalization(), 48, new(0, 1, 0, -56), new(0.5f, 1, 0, -60)),
            WhiteText("", 29, FontWeight.Bold, color: Theme.Mist).Size(470, 42).In(new(0.5f, 1, 0, -108), new(0.5f, 1, 0, -112))
                .Out<TextLabel>(text => header.subtitleText = text),
            Area(
                ProgressBar(0, onDark: true, tint: Theme.MintUnderWhite).Fill().Out<BarFillerV2>(bar => header.collectiblesSlider = bar),
                WhiteText("", 32).Fill().Out<TextLabel>(text => header.collectablesAmountText = text),
                Icon("icons/sticker", 78).At(new Vector2(0, 0.5f), 6, 4)
            ).Size(430, 52).In(new(0.5f, 1, 10, -196), new(0.5f, 0, 10, 262)).Do(built => header.inProgressContainer = built),
            SunButton("event_collect".GetLocalization(), header.RedeemPrize).Named("collect gift").Size(430, 112)
                .In(new(0.5f, 1, 0, -212), new(0.5f, 0, 0, 262))
                .Do(built => header.redeemableContainer = built).Out<Button>(button => header.redeemPrizeButton = button),
            Area(
                TimerPill(260).At(new Vector2(0.5f, 1), 0, -29).Out<TimerController>(timer => header.nextPrizeTimer = timer),
                WhiteText("", 27, FontWeight.Bold, color: Theme.Mist).Bottom(38).Out<TextLabel>(text => header.stickersObtainedText = text)
            ).Size(430, 110).In(new(0.5f, 1, 0, -212), new(0.5f, 0, 0, 262)).Do(built => header.waitingContainer = built),
            Picture("ui/well-dark").Size(430, 84).In(new(0.5f, 0, 0, 70), new(0.5f, 0, 0, 116))
                .Containing(Row(26).Fill().Do(built => header.content = built.Transform)),
            WhiteText("collectables_gift_content".GetLocalization(), 26, FontWeight.Bold, color: Theme.Mist).Size(400, 36)
                .In(new(0.5f, 0, 0, 134, 0), new(0.5f, 0, 0, 184))
        ).Either(static upright => upright.Fill(left: 470), static wide => wide)));

    public void Fill(Action onPrizeClicked, Action onTimerEnded)
    {
        (this.onPrizeClicked, this.onTimerEnded) = (onPrizeClicked, onTimerEnded);
        var (target, count) = (Albums.CollectedTarget, Albums.CollectedCount);
        subtitleText.Text = "collectables_obtain_stickers".GetLocalization(target);
        content.Clear();
        content.Build(PrizeLine.Of(Albums.CollectedPrizeShortCode, 38, Color.White));
        collectablesAmountText.TweenNumber(0, count, 1, shown =>
        {
            collectiblesSlider.UpdateGraphic(shown, target);
            return $"{shown} / {target}";
        });
        Preferences.SetInt(LastValueKey, count);

        if (Albums.CanRedeemCollected)
            Status = CollectablesHeaderStatus.Reedemable;
        else if (ServiceLocator.NowProvider.UtcNow < Albums.NextRedeemCollectedDate)
        {
            Status = CollectablesHeaderStatus.Waiting;
            nextPrizeTimer.CountDownTo(Albums.NextRedeemCollectedDate);
            stickersObtainedText.Text = $"{"collectables_stickers_obtained".GetLocalization()} {count}/{target}";
        }
        else
            Status = CollectablesHeaderStatus.InProgress;
    }

    public void RedeemPrize()
    {
        redeemPrizeButton.Interactable = false;
        onPrizeClicked();
    }

    /// <summary>The claim has failed.</summary>
    public void GiveBack() => redeemPrizeButton.Interactable = true;

    public void RefillHeader() => onTimerEnded();

    protected override void OnWakeUp() => nextPrizeTimer.OnEndTimer.AddListener(RefillHeader);

    static Element Title(string text, float size, Spot upright, Spot wide) =>
        WhiteText(text, size).Size(460, 64).In(upright with { AnchorX = 0.5f }, wide);

    /// <summary>A gift between two stickers.</summary>
    static Element Present() => Area(
        Picture("ui/glow").Size(620, 560).At(new Vector2(0.5f)),
        Sticker("fox", "fox-cool").Turned(12).At(new Vector2(0.5f), -132, 64),
        Sticker("cat", "cat-king").Turned(-12).At(new Vector2(0.5f), 132, 64),
        Icon("chests/gift-medium", 330).At(new Vector2(0.5f), 0, -26)).Size(0, 0);

    static Element Sticker(string album, string id) => Picture("albums/sticker-frame").Size(166, 200)
        .Out<Image>(image => image.Sprite = Albums.GetCollectibleSprite(album, id) ?? image.Sprite);
}
