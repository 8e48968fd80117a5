using static Harbinet.MiniGames.TicketScratchStartEvent;

namespace Harbinet.MiniGames;

/// <summary>One of the three tickets: a prize under foil, and a symbol on it.</summary>
public sealed class TicketView : Component
{
    public static readonly Vector2 Size = new(320, 520);

    /// <summary>The radius of what one touch takes off.</summary>
    const int Finger = 30;

    /// <summary>The share of the foil that must be scratched off. By then the prize lies open.</summary>
    const float Enough = 0.5f;

    public Image back = null!, symbol = null!;
    public ScratchExtended surface = null!;
    public ScratchAudioController sound = null!;
    Image coating = null!;
    SceneObject highlight = null!, prize = null!;
    TicketAmount coins = null!, tokens = null!;

    public static Element Build(TicketPosition position, Action pressed) => Area().Size(Size.X, Size.Y).Named($"ticket {(int)position + 1}")
        .With<TicketView>(it => it.Transform.Build(
            Picture("tickets/highlight").At(new Vector2(0.5f)).Hidden().Do(built => it.highlight = built),
            Picture("tickets/low").Fill().Out<Image>(image => it.back = image),
            Area(
                // The paper has the foil's round corners, else it would lie over the frame's.
                Picture("tickets/coating").Fill()
                    .Do(static shape => shape.AddComponent<Mask>(static mask => mask.ShowMaskGraphic = false)).Containing(
                        Fill(Theme.Paper),
                        TicketAmount.Build("icons/coin").Out<TicketAmount>(line => it.coins = line),
                        TicketAmount.Build("icons/token").Out<TicketAmount>(line => it.tokens = line)
                    ).Do(built => it.prize = built),
                it.Foil(position)
            ).Size(260, 300).At(new Vector2(0, 1), 30, -152, new Vector2(0, 1))))
        .With<StrokeFromBeside>(static rim => rim.foil = () => rim.GetComponent<TicketView>()!.surface)
        .Pressable(pressed);

    public bool IsHighlighted
    {
        get => highlight.ActiveSelf;
        set
        {
            if (value == IsHighlighted)
                return;
            highlight.SetActive(value);
            Tweens.Kill(Transform);
            Transform.TweenScale(value ? 1.1f : 1, 0.2).SetEase(Ease.OutBack);
        }
    }

    /// <summary>Whether the foil takes the pointer.</summary>
    public bool CanBeScratched
    {
        set
        {
            surface.Enabled = value;
            coating.RaycastTarget = value;
        }
    }

    /// <summary>Whole again, and out of the pointer's reach.</summary>
    public void Cover()
    {
        surface.Hide();
        CanBeScratched = false;
    }

    public void ShowPrize(long coinsAmount, long tokensAmount)
    {
        prize.SetActive(true);
        var isAlone = coinsAmount <= 0 || tokensAmount <= 0;
        coins.Show(coinsAmount, isAlone, isUpper: true);
        tokens.Show(tokensAmount, isAlone, isUpper: false);
    }

    public void HidePrize() => prize.SetActive(false);

    /// <summary>What is scratched off is a mask: the foil and the symbol on it go with it.</summary>
    Element Foil(TicketPosition position) => Fill(Color.White).Named("foil").Do(foil =>
    {
        foil.AddComponent<Mask>(static mask => mask.ShowMaskGraphic = false);
        foil.Transform.Build(
            Picture("tickets/coating").Fill().Out<Image>(image => coating = image),
            Picture("tickets/sign-leo").Size(150, 150).At(new Vector2(0.5f)).Out<Image>(image => symbol = image));
        surface = foil.AddComponent<ScratchExtended>(it =>
            (it.fingerSize, it.completedThreshold, it.myPosition) = (Finger, Enough, position));
        sound = foil.AddComponent<ScratchAudioController>(static it => it.Enabled = false);
    });
}

/// <summary>An amount under the foil: below its icon when it is alone there, else beside it.</summary>
sealed class TicketAmount : Component
{
    RectTransform icon = null!;
    TextLabel amount = null!;

    public static Element Build(string picture) => Area().Hidden().With<TicketAmount>(it => it.Transform.Build(
        Icon(picture, 130).Do(built => it.icon = built.RectTransform!),
        Text("", 56, weight: FontWeight.ExtraBold).Out<TextLabel>(label => it.amount = label)));

    public void Show(long value, bool isAlone, bool isUpper)
    {
        SceneObject.SetActive(value > 0);
        if (value <= 0)
            return;
        amount.Text = CoreEngineFormatter.FormatNumber(value);
        (RectTransform.AnchorMin, RectTransform.AnchorMax) = isAlone ? (Vector2.Zero, Vector2.One)
            : isUpper ? (new Vector2(0, 0.5f), Vector2.One) : (Vector2.Zero, new Vector2(1, 0.5f));
        (icon.AnchorMin, icon.AnchorMax) = isAlone ? (new Vector2(0.5f), new Vector2(0.5f)) : (new Vector2(0, 0.5f), new Vector2(0, 0.5f));
        icon.AnchoredPosition = isAlone ? new Vector2(0, 42) : new Vector2(72, 0);
        icon.LocalScale = isAlone ? Vector3.One : new Vector3(0.72f, 0.72f, 1);
        amount.RectTransform.Stretch(isAlone ? 12 : 124, isAlone ? 30 : 0, 12, isAlone ? 196 : 0);
    }
}
