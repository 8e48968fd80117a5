using ZivazoV2;

namespace Harbinet.MiniGames;

/// <summary>Where a card can be dropped.</summary>
public sealed class RedOrBlackTarget : Component
{
    /// <summary>1 for red.</summary>
    public int seed;
    public string color = "red";

    /// <summary>A card is held over it.</summary>
    public bool IsLit { set => GetComponent<Image>()!.Sprite = Sprites.Get($"red-or-black/target-{color}{(value ? "-lit" : "")}"); }
}

/// <summary>
/// The card on the deck: it is dragged onto a colour, or sent there by a click, turns over, and goes to its pile or away.
/// </summary>
public sealed class CardEventHandlerRedOrBlack : Component, IPointerDownHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public static readonly Vector2 Size = new(208, 291);

    const double MoveTime = 0.5;

    public RedOrBlackTarget[] targets = [];
    Image face = null!;
    RedOrBlackTarget? destination;
    Vector2 held;

    /// <summary>What it shows once it is turned; only until then.</summary>
    Sprite? hiddenFace;

    /// <summary>Gets the card, and the seed of the colour that it was dropped on.</summary>
    public Action<CardEventHandlerRedOrBlack, int>? OnReleased { get; set; }

    /// <summary>The pile that the card joins once it is turned.</summary>
    public Transform? Pile { get; set; }

    public static Element Build() => Picture("cards/back").Size(Size.X, Size.Y).Named("card").Blocking()
        .With<CardEventHandlerRedOrBlack>(static card => card.face = card.GetComponent<Image>()!);

    public void OnPointerDown(PointerEvent e)
    {
        if (Enabled)
            Tweens.Kill(Transform);
    }

    public void OnBeginDrag(PointerEvent e) => held = RectTransform.AnchoredPosition - Local(e);

    public void OnDrag(PointerEvent e)
    {
        if (!Enabled)
            return;
        RectTransform.AnchoredPosition = Local(e) + held;
        var over = Array.Find(targets, target => Covers(target, e));
        if (over == destination)
            return;
        destination?.IsLit = false;
        destination = over;
        destination?.IsLit = true;
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (!Enabled)
            return;
        if (destination is { } target)
        {
            PutOn(target);
            return;
        }

        FXController.Instance?.PlaySound(SoundId.playCard);
        RectTransform.TweenAnchorPosition(Vector2.Zero, MoveTime).SetEase(Ease.OutCubic);
    }

    public void PutOn(RedOrBlackTarget target)
    {
        FXController.Instance?.PlaySound(SoundId.playCard);
        destination = target;
        target.IsLit = false;
        Enabled = false;
        face.RaycastTarget = false;
        OnReleased?.Invoke(this, target.seed);
    }

    /// <summary>Flies to where it was dropped, and shows what it is.</summary>
    public void Reveal(int card, Action? turned = null)
    {
        hiddenFace = Sprites.Get(CardPictures.KeyOf(card));
        new Sequence()
            .Append(Transform.TweenMove(destination!.Transform.Position, MoveTime * 0.6).SetEase(Ease.OutCubic))
            .Append(Transform.TweenScale(new Vector3(0, 1, 1), MoveTime / 2))
            .AppendCallback(() => face.Sprite = hiddenFace)
            .Append(Transform.TweenScale(Vector3.One, MoveTime / 2))
            .AppendCallback(() =>
            {
                hiddenFace = null;
                if (Pile is { } pile)
                    Join(pile);
                turned?.Invoke();
            }).SetTarget(Transform);
    }

    /// <summary>Shakes its head and goes.</summary>
    public void Hide(Action onComplete)
    {
        FXController.Instance?.PlaySound(SoundId.wrong);
        new Sequence().Append(Transform.TweenShakePosition(new Vector3(14, 4, 0), 0.8)).Append(Transform.TweenScale(0, 0.3))
            .AppendCallback(() =>
            {
                Destroy(SceneObject);
                onComplete();
            }).SetTarget(Transform);
    }

    /// <summary>
    /// Back to the deck, and out of sight. The game may end before the last card is turned, which then shows at once what it is.
    /// </summary>
    public void Collect(Vector3 deck, double delay)
    {
        Tweens.Kill(Transform);
        if (hiddenFace is not null)
            (face.Sprite, Transform.LocalScale) = (hiddenFace, Vector3.One);
        Enabled = face.RaycastTarget = false;
        new Sequence().AppendInterval(delay).Append(Transform.TweenMove(deck, 0.35)).Append(face.TweenFade(0, 0.3))
            .AppendCallback(() => Destroy(SceneObject)).SetTarget(Transform);
    }

    void Join(Transform pile)
    {
        Transform.SetParent(pile, worldPositionStays: true);
        var aside = new Vector2(Chance.Shared.Next(-14, 15), Chance.Shared.Next(-12, 13));
        RectTransform.TweenAnchorPosition(aside, 0.2);
        Transform.TweenScale(176 / Size.X, 0.2);
        Transform.TweenRotation(Chance.Shared.Next(-9, 10), 0.2);
    }

    Vector2 Local(PointerEvent e)
    {
        var point = Transform.Parent!.InverseTransformPoint(e.ToWorld(e.Position));
        return new(point.X, point.Y);
    }

    static bool Covers(RedOrBlackTarget target, PointerEvent e)
    {
        var point = target.Transform.InverseTransformPoint(e.ToWorld(e.Position));
        return target.RectTransform.Rect.Contains(new(point.X, point.Y));
    }
}
