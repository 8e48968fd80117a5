using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>The tag on what a raised stake multiplies.</summary>
public class MultiplierTagController : Component
{
    /// <summary>The sizes allow for a wide margin that our pictures don't have.</summary>
    const float PictureShare = 0.62f;

    Image tagImage = null!;
    TextLabel amountText = null!;
    TextLabel prizeText = null!;

    public static Element Build<T>() where T : MultiplierTagController, new() => Point().Named("tag").With<T>(tag => tag.Transform.Build(
        Picture("icons/tag-x2").Out<Image>(built => tag.tagImage = built)
            .Containing(WhiteText("", 60).Inset(12).Out<TextLabel>(built => tag.amountText = built)),
        WhiteText("multiplier_prize".GetLocalization(), Theme.LabelText).Size(200, 34).At(new Vector2(0.5f), 0, -62)
            .Out<TextLabel>(built => tag.prizeText = built)));

    /// <summary>A small tag on the corner that the socket marks.</summary>
    public static void Put(Transform socket, TableMultiplier multiplier, bool enters = true, TagPosition position = TagPosition.Right) =>
        Build<MultiplierTagController>()(socket).GetComponent<MultiplierTagController>()!
            .Fill(multiplier, TagSize.Small, position, showPrizeText: false, shouldAnimate: true, enters);

    public void Fill(
        TableMultiplier multiplier, TagSize size, TagPosition position, bool showPrizeText, bool shouldAnimate, bool shouldEnterAnimated)
    {
        SetCurrentMultiplier(multiplier);
        prizeText.Enabled = showPrizeText;
        tagImage.RectTransform.SizeDelta = TagSizes[size] * PictureShare;
        tagImage.Transform.LocalRotation = position == TagPosition.Left ? 10 : 0;
        if (shouldEnterAnimated)
        {
            Transform.LocalScale = new Vector3(2.2f, 2.2f, 1);
            Transform.TweenScale(Vector3.One, 0.3).SetEase(Ease.OutBack);
        }

        if (shouldAnimate)
            Swing();
    }

    /// <summary>The pictures say ×2 and ×3 themselves; any other factor is written on a plain badge.</summary>
    public virtual void SetCurrentMultiplier(TableMultiplier multiplier)
    {
        var picture = Sprites.Find($"icons/tag-x{multiplier.value:0}");
        tagImage.Sprite = picture ?? Sprites.Get(multiplier.type == MultiplierType.High ? "ui/round-coral" : "ui/round-teal");
        amountText.Text = picture is null ? $"x<size=120%>{multiplier.value:0}" : "";
    }

    protected void Swing() => tagImage.Transform.TweenPunchRotation(new Vector3(0, 0, 14), 0.9, vibrations: 5);
}

/// <summary>A tag that shows the two raised stakes in turn.</summary>
public sealed class MultiplierAnimatedTagController : MultiplierTagController
{
    const double ShowTime = 2;

    TableMultiplier _lowMultiplier = new(), _highMultiplier = new(), _currentMultiplier = new();

    public void FillAndAnimate(
        TableMultiplier low, TableMultiplier high, TagSize size, TagPosition position, bool showPrizeText, bool shouldAnimate)
    {
        (_lowMultiplier, _highMultiplier) = (low, high);
        Fill(low, size, position, showPrizeText, shouldAnimate, shouldEnterAnimated: false);
        Tweens.Kill(this);
        if (shouldAnimate)
            new Sequence().AppendInterval(ShowTime).AppendCallback(SwitchMultiplierGraphic).SetLoops(-1).SetTarget(this);
    }

    public void SwitchMultiplierGraphic()
    {
        SetCurrentMultiplier(_currentMultiplier == _lowMultiplier ? _highMultiplier : _lowMultiplier);
        Swing();
    }

    public override void SetCurrentMultiplier(TableMultiplier multiplier) => base.SetCurrentMultiplier(_currentMultiplier = multiplier);
}
