using Harbinet.Players;

namespace ZivazoV2;

/// <summary>A player at the table: portrait, name, turn ring, and the signs of the dealer and the taker.</summary>
public sealed class SeatView : WindowFollower
{
    public const float SitDownTime = 0.3f;

    const float NameWidth = 188;

    /// <summary>What there is room for between a player at the side and the edge of a narrow window.</summary>
    const float LongestNameWidth = 290;

    const float NameMargin = 18;

    TableLayout layout = null!;
    PlayerID player;
    Image picture = null!;
    Image ring = null!;
    SceneObject glow = null!;
    SceneObject dealer = null!;
    SceneObject taker = null!;
    SceneObject computer = null!;
    Image rank = null!;
    Image takerSuit = null!;
    RectTransform namePlate = null!;
    TextLabel nameLabel = null!;
    TurnRing turn = null!;
    bool hasRank;
    float presence = 1;

    public string PlayerName
    {
        get => nameLabel.Text;
        set
        {
            nameLabel.Text = value;
            var width = Math.Clamp(nameLabel.PreferredWidth + 2 * NameMargin, NameWidth, LongestNameWidth);
            namePlate.SizeDelta = namePlate.SizeDelta with { X = width };
        }
    }

    /// <summary>The name in the colours of the pass, if one runs.</summary>
    public void ShowName(string name, string passEnd, string extraPassEnd)
    {
        PlayerName = name;
        nameLabel.SetUserNameColor(passEnd, extraPassEnd);
    }

    /// <summary>The shield of the player's grade; a computer has none of its own.</summary>
    public void ShowRank(Sprite? shield)
    {
        if (shield is not null)
            rank.Sprite = shield;
        hasRank = shield is not null;
        rank.SceneObject.SetActive(hasRank && !IsPlayedByComputer);
    }

    public static SeatView Create(Transform parent, TableLayout layout, PlayerID player, Action<PlayerID> tapped)
    {
        var ours = player is PlayerID.Bottom or PlayerID.Top;
        var seat = SceneObject.Rect($"seat-{player}", parent);
        seat.RectTransform!.SizeDelta = new Vector2(200);
        return seat.AddComponent<SeatView>(it =>
        {
            it.layout = layout;
            it.player = player;
            seat.Transform.Build(
                Around("ui/glow-seat").Hidden().Do(built => it.glow = built),
                Around("ui/shadow-round", 1, 0.8f),
                Picture("portraits/bob").Fill().Out<Image>(built => it.picture = built),
                Picture("ui/ring-seat").Inset(-16).Out<Image>(built => it.ring = built),
                Picture("ui/ring-timer").Inset(-16).With<TurnRing>().Out<TurnRing>(built => it.turn = built)
                    .Do(built => it.turn.Enabled = built.GetComponent<Image>()!.Enabled = false),
                NamePlate(" ", ours, 35).Size(NameWidth, 60).At(new Vector2(0.5f, 0), 0, 4).Do(built => it.namePlate = built.RectTransform!)
                    .Out<TextLabel>(label =>
                    {
                        it.nameLabel = label;
                        (label.MinSize, label.RichText) = (18, false);
                    }),
                Picture("ui/badge-dealer").Size(52, 52).At(new Vector2(0.06f, 0.88f)).Hidden().Do(built => it.dealer = built),
                Picture("ui/badge-suit").Size(62, 62).At(new Vector2(0.94f, 0.88f)).Hidden().Do(built => it.taker = built)
                    .Containing(Picture("suits/hearts").Inset(14).Out<Image>(suit => it.takerSuit = suit)),
                Icon("ranks/shield-wood", 66).At(new Vector2(0.01f, 0.37f)).Named("rank").Hidden().Out<Image>(built => it.rank = built),
                PlayerParts.ComputerSign(60).At(new Vector2(0.01f, 0.37f)).Hidden().Do(built => it.computer = built));
            it.picture.RaycastTarget = true;
            seat.AddComponent<Button>(button => button.OnClick.AddListener(() => tapped(player)));
        });
    }

    public Sprite? Portrait => picture.Sprite;

    public void ShowPicture(Sprite sprite) => picture.Sprite = sprite;

    /// <summary>Marks the seat whose turn it is; the ring empties with the time left.</summary>
    public void ShowTurn(bool hasTurn, bool hasClock = true)
    {
        glow.SetActive(hasTurn);
        ring.Sprite = Sprites.Get(hasTurn && hasClock ? "ui/ring-seat-timer" : "ui/ring-seat");
        turn.Enabled = hasTurn && hasClock;
    }

    public void SetUpTimer(int maximum, int current) => turn.SetUp(maximum, current);

    public void SetTime(int seconds) => turn.SetTime(seconds);

    public void ShowDealer(bool deals) => dealer.SetActive(deals);

    /// <summary>The computer plays here: it has from the start, or the player has gone and may come back.</summary>
    public bool IsPlayedByComputer
    {
        get => computer.ActiveSelf;
        set
        {
            if (computer.ActiveSelf == value)
                return;
            computer.SetActive(value);
            rank.SceneObject.SetActive(hasRank && !value);
            if (value)
                computer.Transform.TweenPunchScale(new Vector3(0.5f, 0.5f, 0), 0.4);
        }
    }

    /// <summary>The sign of the player who took, with the trump. Without a picture there is no sign.</summary>
    public void ShowTaker(string? contractPicture)
    {
        taker.SetActive(contractPicture is not null);
        if (contractPicture is not null)
            takerSuit.Sprite = Sprites.Get(contractPicture);
    }

    /// <summary>Appears at the table.</summary>
    public void SitDown(float delay)
    {
        presence = 0;
        FindPlace();
        Tweens.To(() => presence, value =>
        {
            presence = value;
            FindPlace();
        }, 1, SitDownTime).SetEase(Ease.OutBack).SetDelay(delay).SetTarget(this);
    }

    public override void FindPlace()
    {
        var scale = layout.SeatSizeOf(player) / 200 * presence;
        RectTransform.AnchoredPosition = layout.Seat(player);
        RectTransform.LocalScale = new Vector3(scale, scale, 1);
    }
}
