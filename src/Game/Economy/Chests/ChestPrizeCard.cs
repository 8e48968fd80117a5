using Harbinet.Economy;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>One prize on a card, which comes up with its back showing and turns over.</summary>
public sealed class ChestPrizeCard : Component
{
    const float RiseTime = 0.32f;
    const float TurnTime = 0.13f;
    static readonly Vector2 CardSize = new(250, 350);

    /// <summary>The amounts from which the next larger heap is shown.</summary>
    static readonly Dictionary<RedeemableType, (string Heap, long[] From)> Heaps = new()
    {
        [RedeemableType.Coins] = ("store/coins", [0, 300, 1_000, 3_000, 10_000, 50_000]),
        [RedeemableType.Tokens] = ("store/tokens", [0, 4, 30, 100, 300, 1_000]),
    };

    public RectTransform prizeTransform = null!;
    public CanvasGroup canvasGroup = null!;
    public Image front = null!;
    public SceneObject back = null!;
    public Image prizeImage = null!;
    public TextLabel prizeAmount = null!;
    public ShineEffect shineEffect = null!;

    /// <summary>Where it comes from, in its own units.</summary>
    public Vector2 startOffset = new(0, -60);

    public float initialScale = 0.3f;

    Sequence? motion;

    public static Element Card(float scale) => parent =>
    {
        var slot = Area().Size(CardSize.X * scale, CardSize.Y * scale)
            .Layout(CardSize.X * scale, CardSize.Y * scale).Named("Prize card")(parent);
        var card = slot.AddComponent<ChestPrizeCard>();
        slot.Transform.Build(Area(Area(
                Around("ui/shadow-card"),
                Picture("chests/prize-card-front").With<ShineEffect>().Out<Image>(it => card.front = it)
                    .Out<ShineEffect>(it => card.shineEffect = it),
                Picture("icons/coin").At(new Vector2(0.5f, 1), 0, -138).Out<Image>(it => (card.prizeImage = it).PreserveAspect = true),
                Text("", 40, weight: FontWeight.ExtraBold).Bottom(54, 27, 38).Out<TextLabel>(it => (card.prizeAmount = it).MinSize = 15),
                Picture("chests/prize-card-back").Do(it => card.back = it))
            .With<CanvasGroup>(it => (card.canvasGroup, card.prizeTransform) = (it, it.RectTransform)))
            .Size(CardSize.X, CardSize.Y).Scaled(scale));
        card.HideCard();
        return slot;
    };

    public void HideCard()
    {
        motion?.Kill();
        canvasGroup.Alpha = 0;
    }

    public void PopCard(Prize prize, float delay)
    {
        HideCard();
        Show(prize);
        back.SetActive(true);
        (prizeTransform.AnchoredPosition, prizeTransform.LocalScale) = (startOffset, new Vector3(initialScale));
        motion = new Sequence().AppendInterval(delay)
            .Append(prizeTransform.TweenAnchorPosition(Vector2.Zero, RiseTime).SetEase(Ease.OutCubic))
            .Join(prizeTransform.TweenScale(1, RiseTime).SetEase(Ease.OutCubic))
            .Join(canvasGroup.TweenFade(1, RiseTime / 3))
            .Append(prizeTransform.TweenScale(new Vector3(0, 1.06f, 1), TurnTime).SetEase(Ease.InQuad))
            .AppendCallback(TurnUp)
            .Append(prizeTransform.TweenScale(1, TurnTime * 2).SetEase(Ease.OutBack));
    }

    protected override void OnDisable() => motion?.Kill();

    void Show(Prize prize)
    {
        var isHeap = Heaps.TryGetValue(prize.RedeemableType, out var heaps);
        front.Sprite =
            Sprites.Get(prize.RedeemableType == RedeemableType.Coins ? "chests/prize-card-front" : "chests/prize-card-front-rare");
        prizeImage.Sprite = isHeap ? Sprites.Get($"{heaps.Heap}-{heaps.From.Count(from => prize.Amount >= from)}") : prize.Sprite;
        prizeImage.RectTransform.SizeDelta = new Vector2(isHeap ? 200 : 150);
        prizeAmount.Text =
            prize.QuantityDescription is not null ? prize.Text : prize.Amount > 0 ? $"+{prize.Text}" : "chest_unlocked".GetLocalization();
    }

    void TurnUp()
    {
        back.SetActive(false);
        shineEffect.DOEffectFactor(0.7f);
        FXController.Instance?.PlaySoundSparingly(SoundId.playCard);
    }
}
