using System.Globalization;

namespace Harbinet.Club;

/// <summary>Draws a club's crest from its parts.</summary>
public sealed class ClubIconFiller : Component
{
    const double AppearSeconds = 0.35;

    /// <summary>The side of the square in which the parts are drawn.</summary>
    const float Square = 256;

    public Image shape = null!, background = null!, symbol = null!, mask = null!;
    public SceneObject? starBadge;
    public TextLabel? starText;

    (int Shape, int Background, int Symbol, int League, int Stars) pending;
    Vector3 targetScale;
    bool applyOnEnable, targetScaleSet;
    bool blockFinalScale;

    /// <param name="isCalm">It stands still from the beginning, as in lists.</param>
    public static Element Build(float size, bool isCalm = false) => Driven<ClubIconFiller>(crest =>
    {
        var unit = size / Square;
        crest.blockFinalScale = isCalm;
        return Area(
            Picture("clubs/mask-heater").Fill().With<Mask>(static it => it.ShowMaskGraphic = false).Out<Image>(image => crest.mask = image)
                .Containing(Picture("clubs/ground-1").Fill().Out<Image>(image => crest.background = image)),
            Picture("clubs/shape-heater-wood").Fill().Out<Image>(image => crest.shape = image),
            Picture("clubs/symbol-heart").Size(108 * unit, 108 * unit).At(new Vector2(0.5f), 0, -4 * unit)
                .Out<Image>(image => crest.symbol = image),
            Picture("clubs/star-badge").Size(88 * unit, 88 * unit).At(new Vector2(0.5f), 80 * unit, -80 * unit).Hidden()
                .Containing(Text("", 40 * unit, Theme.OnSun, FontWeight.ExtraBold).Fill(8 * unit, 0, 8 * unit, 6 * unit)
                    .Out<TextLabel>(label => (crest.starText, label.AutoSize) = (label, false)))
                .Do(built => crest.starBadge = built));
    }).Size(size, size).Named("crest");

    /// <summary>From now on the crest is there at once, without growing.</summary>
    public void BlockFinalTween() => blockFinalScale = true;

    public void FillClub(ClubLogoData? logo, int stars)
    {
        if (logo is not null)
            FillClub(logo.shape, logo.background, logo.symbol, logo.league, stars);
    }

    /// <summary>An object that isn't shown waits until it is.</summary>
    public void FillClub(int shape, int background, int symbol, int league, int stars)
    {
        pending = (shape, background, symbol, league, stars);
        applyOnEnable = !SceneObject.ActiveInHierarchy;
        if (!applyOnEnable)
            Draw();
    }

    protected override void OnEnable()
    {
        if (!applyOnEnable)
            return;
        applyOnEnable = false;
        Draw();
    }

    static void Show(Image image, Sprite? sprite, Color color)
    {
        image.Enabled = sprite is not null;
        (image.Sprite, image.Color) = (sprite, color);
    }

    void Draw()
    {
        var icon = ServiceLocator.ClubsIconsController.ConfigOrPackaged.Resolve(
            pending.Shape, pending.Background, pending.Symbol, pending.League, pending.Stars);
        Show(shape, icon.shape.sprite, icon.shape.color);
        Show(background, icon.background.sprite, icon.background.color);
        Show(mask, icon.shape.mask, Color.White);
        Show(symbol, icon.symbol.sprite, icon.symbol.color);
        starBadge?.SetActive(icon.Stars > 0);
        starText?.Text = icon.Stars.ToString(CultureInfo.InvariantCulture);
        if (!blockFinalScale)
            Appear();
    }

    void Appear()
    {
        if (!targetScaleSet)
            (targetScale, targetScaleSet) = (Transform.LocalScale, true);
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.Zero;
        Transform.TweenScale(targetScale, AppearSeconds).SetEase(Ease.OutBack);
    }
}
