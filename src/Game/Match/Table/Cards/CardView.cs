using Harbinet.Home;

namespace ZivazoV2;

/// <summary>One card on the table. It always knows where it belongs, and moves there by itself.</summary>
public sealed class CardView : WindowFollower
{
    TableLayout layout = null!;
    Image face = null!;
    Image shadow = null!;
    SceneObject glow = null!;
    CardPlace from;
    CardPlace to;
    CardPose detour;
    float way = 1;
    float raise;
    /// <summary>From its back, 0, to its face, 1.</summary>
    float turned;
    Tween? motion;
    Tween? raising;
    Tween? turning;

    /// <summary>The card, or -1 while nobody has seen it.</summary>
    public int Id { get; private set; } = -1;

    /// <summary>Its face is up.</summary>
    public bool IsOpen { get; private set; }

    public CardPlace Place => to;

    /// <summary>Pulled out of its place by the player's pointer.</summary>
    public Vector2? HeldAt { get; set; }

    public static CardView Create(Transform parent, TableLayout layout)
    {
        var card = SceneObject.Rect("card", parent);
        card.RectTransform!.SizeDelta = new Vector2(TableLayout.CardWidth, TableLayout.CardHeight);
        return card.AddComponent<CardView>(it =>
        {
            it.layout = layout;
            it.shadow = Kit.Around("ui/shadow-card")(card.Transform).GetComponent<Image>()!;
            it.glow = Kit.Around("ui/glow-card").Hidden()(card.Transform);
            it.face = Kit.Picture(CardBacks.Chosen).Fill()(card.Transform).GetComponent<Image>()!;
            it.face.RaycastTarget = true;
        });
    }

    /// <summary>Makes it that card; with its face down, only the back shows.</summary>
    public void Show(int id, bool open)
    {
        Id = id;
        Name = id < 0 ? "card" : $"card-{id}";
        turning?.Kill();
        TurnTo(open ? 1 : 0);
        ShowSide();
    }

    /// <summary>Lies in the place from now on.</summary>
    public void PutAt(CardPlace place)
    {
        motion?.Kill();
        turning?.Complete();
        from = to = place;
        way = 1;
        detour = default;
        HeldAt = null;
        FindPlace();
    }

    /// <summary>Goes to the place; turns over on the way when its face is to change.</summary>
    public Tween MoveTo(CardPlace place, float seconds, Ease ease, bool? open = null, float delay = 0)
    {
        motion?.Kill();
        // A card may be sent on while it is in the air or in the player's hand: it sets off from where it is seen.
        // Within the hand it keeps its own height above the others.
        var staysInArea = place.Area == to.Area && HeldAt is null;
        var seen = Seen(withRaise: !staysInArea);
        var start = layout.PoseOf(to);
        detour = new CardPose(seen.Position - start.Position, seen.Rotation - start.Rotation, seen.Scale - start.Scale);
        (from, to, way) = (to, place, 0);
        HeldAt = null;
        if (!staysInArea)
        {
            raising?.Kill();
            raise = 0;
        }

        if (open is { } wanted)
            TurnOver(wanted, seconds, ease, delay);
        motion = Tweens.To(() => way, value =>
        {
            way = value;
            FindPlace();
        }, 1, seconds).SetEase(ease).SetDelay(delay).SetTarget(this);
        return motion;
    }

    /// <summary>Stands out of the hand by that many units.</summary>
    public void Raise(float by, float seconds = 0.14f)
    {
        raising?.Kill();
        raising = Tweens.To(() => raise, value =>
        {
            raise = value;
            FindPlace();
        }, by, seconds).SetEase(Ease.OutCubic).SetTarget(this);
    }

    public void Dim(bool dimmed) => face.Color = dimmed ? Theme.Dimmed : Color.White;

    public void Glow(bool shines) => glow.SetActive(shines);

    /// <summary>Goes on to its end when the card is sent elsewhere meanwhile, as by the sorting of a quick deal.</summary>
    void TurnOver(bool open, float seconds, Ease ease, float delay)
    {
        turning?.Kill();
        if (turned != (open ? 1 : 0))
            turning = Tweens.To(() => turned, TurnTo, open ? 1 : 0, seconds).SetEase(ease).SetDelay(delay).SetTarget(this);
    }

    void TurnTo(float share)
    {
        turned = Math.Clamp(share, 0, 1);
        Transform.LocalEulerAngles = Transform.LocalEulerAngles with { Y = Math.Min(turned, 1 - turned) * 180 };
        var isFaceSeen = turned >= 0.5f;
        if (IsOpen == isFaceSeen)
            return;
        IsOpen = isFaceSeen;
        ShowSide();
    }

    void ShowSide() => face.Sprite = Sprites.Get(IsOpen ? CardPictures.KeyOf(Id) : CardBacks.Chosen);

    /// <summary>Puts the card where it belongs on the screen as it is now.</summary>
    public override void FindPlace()
    {
        var pose = Seen(withRaise: true);
        RectTransform.AnchoredPosition = pose.Position;
        RectTransform.LocalRotation = pose.Rotation;
        RectTransform.LocalScale = new Vector3(pose.Scale, pose.Scale, 1);
        // A pack throws one shadow, not one for each of its cards.
        shadow.Enabled = to.Area != CardArea.Fan && to is not { Area: CardArea.Deck or CardArea.DeckAside, Index: > 0 };
    }

    CardPose Seen(bool withRaise)
    {
        var start = layout.PoseOf(from);
        start = new CardPose(start.Position + detour.Position, start.Rotation + detour.Rotation, start.Scale + detour.Scale);
        var pose = CardPose.Between(start, layout.PoseOf(to), way);
        if (HeldAt is { } held)
            return pose with { Position = held, Rotation = 0 };
        if (!withRaise)
            return pose;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(pose.Rotation));
        return pose with { Position = pose.Position + new Vector2(-sin, cos) * raise };
    }
}
