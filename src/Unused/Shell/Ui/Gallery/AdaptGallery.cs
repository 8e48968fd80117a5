namespace Harbinet.Ui.Gallery;

/// <summary>
/// A gift with everything that adapts: places for both ways to hold the screen, rays, sparks, a slanted banner, a balloon, and a spotlight.
/// </summary>
[Scene("Gallery.Adapt")]
sealed class AdaptGallery : ScreenScene
{
    static readonly (string Icon, string Amount)[] Gifts = [("icons/coin", "500"), ("icons/token", "12"), ("icons/ticket", "3")];

    protected override Element Content() => parent =>
    {
        ObjectEnhancer spotlight = null!;
        SceneObject chest = null!, speech = null!;
        var screen = Area(
            Picture("table/room-portrait").Fill(-500, -200, -500, -200),
            Chest().Do(built => chest = built).In(new Spot(0.5f, 0.5f, 0, 110), new Spot(0.5f, 0.5f, -420, -30, 0.86f)),
            Banner("Daily gift").In(new Spot(0.5f, 1, 0, -190), new Spot(0.5f, 1, -420, -110, 0.82f)),
            SpeechBalloon().Do(built => speech = built).In(new Spot(0.5f, 0.5f, 336, 262, 0.84f), new Spot(0.5f, 0.5f, -120, 88, 0.76f)),
            Area([.. Gifts.Select(Gift)]).Size(960, 250).With<HorizontalAndVerticalLayoutGroup>(group =>
            {
                (group.isLandscapeVertical, group.differentSpacing) = (true, true);
                (group.spacingHorizontal, group.spacingVertical, group.ChildForceExpandWidth) = (24, 24, true);
            }).With<GiftList>().In(new Spot(0.5f, 0, 0, 470), new Spot(0.5f, 0.5f, 480, 90)),
            SunButton("Show me", ShowGift, size: Theme.MainButtonText).Size(620, 132)
                .In(new Spot(0.5f, 0, 0, 190), new Spot(0.5f, 0, 480, 120, 0.9f)),
            Scrim().Out<ObjectEnhancer>(built => spotlight = built))(parent);
        return screen;

        void ShowGift()
        {
            spotlight.Enhance(chest);
            spotlight.Enhance(speech, orderInLayer: 2);
        }
    };

    /// <summary>Darkens everything but what is lifted above it; a click puts that back.</summary>
    static Element Scrim() => Area().Named("Scrim").Do(built =>
    {
        var shade = built.AddComponent<Image>(it => (it.Color, it.Enabled) = (Theme.Scrim.WithAlpha(0.8f), false));
        var spotlight = built.AddComponent<ObjectEnhancer>(it => (it.overlay, it.unenhanceOnDisable) = (shade, true));
        built.AddComponent<Button>(it => it.OnClick.AddListener(spotlight.Unenhance));
    });

    static Element Chest() => Area(
        Picture("ui/rays", Color.White.WithAlpha(0.5f)).Size(1040, 1040).At(new Vector2(0.5f)).Do(rays =>
            rays.Transform.TweenRotation(new Vector3(0, 0, 360), 60).SetEase(Ease.Linear).SetLoops(-1)),
        Picture("ui/glow").Size(900, 900).At(new Vector2(0.5f)),
        Icon("icons/chest-royal-open", 420).At(new Vector2(0.5f)),
        Area().Named("sparks").With<Canvas>().With<ParticleSystem>(sparks =>
        {
            sparks.Sprite = Sprites.Get("ui/confetti-star");
            sparks.Loop = true;
            sparks.RateOverTime = 14;
            sparks.SortingOrder = 1;
            (sparks.Radius, sparks.Speed, sparks.Direction) = (90, (120, 300), (40, 140));
            (sparks.Lifetime, sparks.Size, sparks.Spin) = ((1.2f, 2), (14, 34), (-90, 90));
            (sparks.StartColor, sparks.ColorOverLifetime) = (Theme.Candle, Gradient.Fade((0, 0), (0.15f, 1), (0.7f, 1), (1, 0)));
        }).With<ParticleSystemUiHandler>()).Size(420, 420).Named("Chest");

    /// <summary>A slanted quadrilateral that is brighter on its upper side.</summary>
    static Element Banner(string title) => Area(
        Area().With<ImageMesh>(it =>
        {
            (it.VertexOffsetsBottomLeft, it.VertexOffsetsTopLeft) = (new Vector2(-24, 0), new Vector2(10, 6));
            (it.VertexOffsetsBottomRight, it.VertexOffsetsTopRight) = (new Vector2(-10, -6), new Vector2(24, 0));
            it.UsePerVertexColor = true;
            it.BottomLeftVertexColor = it.BottomRightVertexColor = Theme.Coral;
            it.TopLeftVertexColor = it.TopRightVertexColor = Color.Hex("FA8066");
        }),
        WhiteText(title, Theme.ResultText, shadow: Color.Hex("99291B")).Fill(40, 0, 40, 0)).Size(660, 140).Named(title);

    /// <summary>Two halves of one balloon that meet wherever its tail is to be.</summary>
    static Element SpeechBalloon() => parent =>
    {
        var whole = Sprites.Get("ui/balloon");
        var (width, height) = (whole.Rect.Width, whole.Rect.Height);
        var built = Area()(parent);
        built.Name = "Speech";
        built.RectTransform!.AnchorMin = built.RectTransform.AnchorMax = new Vector2(0.5f);
        built.RectTransform.SizeDelta = new Vector2(400, 190);
        var balloon = SceneObject.Rect("Balloon", built.Transform);
        var top = Half(new Rect(0, height / 2, width, height / 2), new Vector4(40, 2, 40, 40));
        var bottom = Half(new Rect(0, 0, width, height / 2), new Vector4(40, 44, 40, 2));
        balloon.AddComponent<VerticalBalloon>(it =>
        {
            (it.top, it.bottom) = (top, bottom);
            it.PaddingTop = it.PaddingBottom = 60;
            it.Anchor = 0.4f;
        });
        Picture("ui/balloon-tail-side").At(new Vector2(0, 0.45f))(built.Transform);
        Text("All this is yours!", 38, weight: FontWeight.ExtraBold, wrap: true).Fill(36, 16, 30, 8)(built.Transform);
        return built;

        RectTransform Half(Rect part, Vector4 border)
        {
            var half = SceneObject.Rect("Half", balloon.Transform);
            half.AddComponent<Image>(it => (it.Sprite, it.ImageType) = (new Sprite(whole.Texture, part, border: border), ImageType.Sliced));
            return half.RectTransform!;
        }
    };

    static Element Gift((string Icon, string Amount) gift) => PaperPanel(
        Icon(gift.Icon, 110).At(new Vector2(0.5f), 0, 28),
        Text(gift.Amount, 46, weight: FontWeight.ExtraBold).Bottom(60, 28, 20)).Layout(280, 230);

    /// <summary>Lays the gifts side by side under the chest, or one below the other beside it.</summary>
    sealed class GiftList : OrientationFollower
    {
        protected override void Apply(DisplayOrientation orientation)
        {
            RectTransform.SizeDelta = IsPortrait(orientation) ? new Vector2(960, 250) : new Vector2(400, 730);
            GetComponent<HorizontalAndVerticalLayoutGroup>()!.OnOrientationChange(orientation);
        }
    }
}
