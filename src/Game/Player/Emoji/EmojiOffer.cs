using Harbinet.Store.Backend;

namespace Harbinet.Emoji;

/// <summary>
/// The balloon with the price of an emoji, over its cell. It goes with a tap beside it, or when its list is scrolled or the window turned.
/// </summary>
public sealed class EmojiOffer : Component
{
    const float ScrolledAway = 0.05f;

    ScrollRect scroll = null!;
    RectTransform balloon = null!;
    PurchaseButtonV2 seller = null!;
    float scrollMark;

    /// <summary>To lie over the list and outside its window, which would cut the balloon off.</summary>
    public static Element Build(Func<ScrollRect> list, Action purchased) => Driven<EmojiOffer>(offer => CellBalloon.Around(
            SunButton("", size: 38).Named("buy")
                .Selling(seller => (offer.seller, seller.turnOffIfNotAvailable) = (seller, false)))
        .Hidden().Do(built =>
        {
            (offer.balloon, offer.scroll) = (built.RectTransform!, list());
            offer.seller.OnPurchaseSuccess += _ => offer.Close();
            offer.seller.OnPurchaseSuccess += _ => purchased();
            offer.scroll.OnValueChanged.AddListener(_ => offer.OnScrollValueChanged());
        }));

    public void Open(string emojiId, RectTransform cell)
    {
        Close();
        if (Array.Find(ServiceLocator.EmojiManager.EmojiConfigs, config => config.Id == emojiId) is not { } emoji)
            return;
        if (!emoji.isPurchasable)
        {
            ToastManager.ShowLocalized("emoji_not_purchasable_yet", ToastType.Key);
            return;
        }

        scrollMark = scroll.VerticalNormalizedPosition;
        balloon.SceneObject.SetActive(true);
        seller.PurchasableId = emoji.purchasable;
        CellBalloon.PopUp(balloon, cell);
    }

    public void Close() => balloon.SceneObject.SetActive(false);

    protected override void OnEnable()
    {
        EventSystem.PointerPressed += CloseWhenBeside;
        OrientationManager.OrientationChanged += OnTurned;
    }

    protected override void OnDisable()
    {
        EventSystem.PointerPressed -= CloseWhenBeside;
        OrientationManager.OrientationChanged -= OnTurned;
    }

    /// <summary>The cell goes elsewhere.</summary>
    void OnTurned(object? sender, OrientationChangedEventArgs change) => Close();

    void OnScrollValueChanged()
    {
        if (MathF.Abs(scroll.VerticalNormalizedPosition - scrollMark) > ScrolledAway)
            Close();
    }

    /// <summary>A press on a popup that the purchase has opened doesn't count: the button must stay to hear how it ended.</summary>
    void CloseWhenBeside(PointerEvent e)
    {
        // Of a double click, the first half has opened it.
        if (e.IsSecondHalf)
            return;
        if (e.CurrentTarget is not { } target || (target.Scene == SceneObject.Scene && !target.Transform.IsChildOf(balloon)))
            Close();
    }
}

/// <summary>A balloon with one button that points down at a cell.</summary>
static class CellBalloon
{
    public static Element Around(Element button) =>
        Balloon("down", false, button.Fill(0, 14, 0, 18)).Size(270, 136).At(new Vector2(0.5f), pivot: new Vector2(0.5f, 0));

    public static void PopUp(RectTransform balloon, RectTransform cell)
    {
        Tweens.Kill(balloon);
        balloon.Position = new Vector3(cell.TransformPoint(new Vector2(cell.Rect.Center.X, cell.Rect.YMax + 8)), balloon.Position.Z);
        // Over the first and the last column it steps in from the edge; its tail stays on the cell.
        var (room, half, wanted) = (((RectTransform)balloon.Parent!).Rect, balloon.Rect.Width / 2, balloon.AnchoredPosition.X);
        var reach = MathF.Max(0, room.Width / 2 - half);
        var shift = Math.Clamp(wanted, -reach, reach) - wanted;
        balloon.AnchoredPosition += new Vector2(shift, 0);
        var tail = (RectTransform)balloon.Find("Tail")!;
        tail.AnchoredPosition = tail.AnchoredPosition with { X = -shift };
        balloon.LocalScale = Vector3.Zero;
        balloon.TweenScale(1, 0.15).SetEase(Ease.OutBack);
    }
}
