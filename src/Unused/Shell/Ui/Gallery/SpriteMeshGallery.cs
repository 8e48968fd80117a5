/*
 * Shows the same kinds of picture drawn in two ways, by SpriteRendererUIAdapter on one sheet and
 * by SpriteRendererUI or plain meshes on the other. Sprite and Mesh set what their cells have in
 * common and then run the cell's own setup; Filled builds on Mesh and adds an endless tween.
 * Ornament makes its shape in code when it starts: Star yields the points, the triangulator fills
 * the area between outline and holes, and an OutlineRenderer on a child object draws the band.
 */
using Harbinet.Graphics.SpriteMesh;
using Harbinet.Scripts.SpriteRendererUI;
using static Harbinet.Ui.Gallery.GallerySheet;

namespace Harbinet.Ui.Gallery;

/// <summary>Pictures of the interface that sort with the world's sprites: by sprite renderers and as meshes.</summary>
[Scene("Gallery.SpriteMesh")]
sealed class SpriteMeshGallery : ScreenScene
{
    const string Place = "table/place-old-harbour";

    static readonly Color Dawn = Color.Hex("FFB03A");
    static readonly Color Rose = Color.Hex("FF5A78");

    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        Sheet("Sprites", 860, new Spot(0.5f, 0.5f, 0, 458), new Spot(0.5f, 0.5f, -470, 0, 0.98f),
            Cell("Fitted", Sprite("cards/king-hearts")),
            Cell("Sliced", Sprite("ui/panel-teal", static it => it.drawMode = SpriteDrawMode.Sliced)),
            Cell("Tiled", Sprite("suits/hearts", static it => (it.drawMode, it.tiledScale) = (SpriteDrawMode.Tiled, new Vector2(0.5f)))),
            Cell("Corner colours", Sprite(Place, static it =>
            {
                // Takes the place of the default material that Sprite has set just before this
                // callback.
                it.material = Material.Find("Corners");
                // Names the top corners only; the bottom two keep what the constructor gives them.
                it._vertexColors = new(true) { topLeft = Dawn, topRight = Rose };
            })),
            Cell("Moved corners", Sprite("cards/ace-spades", static it =>
            {
                // The offsets below are equal and opposite, both pointing inward, so the card
                // narrows evenly towards the top.
                it.material = Material.Find("Corners");
                (it.topLeftVertexOffset, it.topRightVertexOffset) = (new Vector2(0.5f, 0), new Vector2(-0.5f, 0));
            })),
            Cell("Masked", Area(
                Sprite(Place,
                    static it => (it.maskInteraction, it.preserveAspect) =
                        (SpriteMaskInteraction.VisibleInsideMask, SpriteRendererUIAdapter.PreserveAspect.ConstrainToY)),
                Area().With<SpriteUIMask>(static it =>
                    (it.sprite, it.preserveAspect) = (Sprites.Get("suits/spades"), SpriteUIMask.PreserveAspect.On)))),
            Cell("Faded", Sprite("portraits/bun").With<CanvasGroup>(static it => it.Alpha = 0.45f)),
            Cell("Button",
                Sprite("ui/round-sun", static it => it.raycastType = SpriteRendererUIAdapter.RaycastType.Sprite).With<PressedButton>())),
        Sheet("Meshes", 860, new Spot(0.5f, 0.5f, 0, -458), new Spot(0.5f, 0.5f, 470, 0, 0.98f),
            Cell("Corner colours", Mesh(Place, static it =>
            {
                (it._preserveAspect, it._usePerVertexColor) = (SpriteRendererUI.PreserveAspect.On, true);
                (it._topLeftColor, it._topRightColor) = (Dawn, Rose);
            })),
            Cell("Sliced", Mesh("ui/panel-coral", static it => it._type = SpriteRendererUI.Type.Sliced)),
            Cell("Shifted tiles", Mesh("suits/clubs", static it =>
                (it._type, it._tiledScale, it._tiledOffset) = (SpriteRendererUI.Type.Tiled, new Vector2(0.5f), new Vector2(0.5f)))),
            Cell("Polygon", Area().With<Ornament>()),
            Cell("Radial", Filled(SpriteRendererUI.FillType.Radial)),
            Cell("Horizontal", Filled(SpriteRendererUI.FillType.Horizontal)),
            Cell("Vertical", Filled(SpriteRendererUI.FillType.Vertical)),
            Cell("Diagonal", Filled(SpriteRendererUI.FillType.Diagonal))));

    /// <summary>
    /// The callback runs last so that a cell can override the defaults, as the corner cells do with
    /// the material and the masked one with preserveAspect. Without a callback the sprite is simply
    /// fitted with its proportions kept.
    /// </summary>
    static Element Sprite(string key, Action<SpriteRendererUIAdapter>? setUp = null) => Area().With<SpriteRendererUIAdapter>(it =>
    {
        it.sprite = Sprites.Get(key);
        it.material = SRUISettings.DefaultMaterial;
        it.preserveAspect = SpriteRendererUIAdapter.PreserveAspect.On;
        setUp?.Invoke(it);
    });

    static Element Mesh(string key, Action<SpriteRendererUI> setUp) => Area().With<SpriteRendererUI>(it =>
    {
        it._sprite = Sprites.Get(key);
        setUp(it);
    });

    /// <summary>A picture that fills and empties again.</summary>
    static Element Filled(SpriteRendererUI.FillType fill) =>
        Mesh("portraits/cap", it => (it._type, it._fillType, it._fillAmount) = (SpriteRendererUI.Type.Filled, fill, 0.6f))
        .Size(150, 150)
        .Do(static built =>
        {
            var image = built.GetComponent<SpriteRendererUI>()!;
            // Starts from the 0.6 set above, rises to 1 in two seconds and returns in two more,
            // without end, so the picture never empties fully. The image is set as the target,
            // which ties the endless tween to it.
            Tweens.To(() => image.FillAmount, value => image.FillAmount = value, 1, 2).SetEase(Ease.InOutSine)
                .SetLoops(-1, LoopType.Yoyo).SetTarget(image);
        });

    sealed class PressedButton : BaseButtonNonUi
    {
        protected override void OnStart() => onClick.AddListener(() => Transform.TweenPunchScale(new Vector3(0.2f), 0.4));
    }

    /// <summary>A star with holes, cut into triangles, and the band round it.</summary>
    sealed class Ornament : Component
    {
        /// <summary>
        /// Serves both as the length of the outline's tips and as the divisor for the vertex
        /// colours, so that a tip comes to exactly 1 and gets the full Rose.
        /// </summary>
        const float Radius = 74;

        protected override void OnStart()
        {
            // Eight tips give sixteen points, by turns 74 and 74 * 0.72 = 53.28 from the middle.
            var outline = Star(Vector2.Zero, Radius, 8, 0.72f);
            // Eight small holes lie 44 from the middle in the directions of the tips, with a ninth
            // in the centre. Along its line a small hole reaches from 34 to 54, clear of the
            // centre hole's 22 and of the tip at 74. Keep such distances when changing a number,
            // since holes must not cross each other or the outline.
            var holes = Enumerable.Range(0, 8).Select(static i => Star(44 * Direction(i * MathF.Tau / 8), 10, 4, 0.5f))
                .Append(Star(Vector2.Zero, 22, 8, 0.6f));
            var polygon = new Polygon(outline, [.. holes]);
            // Vertices and colours both come from polygon.points, so they agree in count and order
            // with each other and with the triangle indices. If triangulation returns null, the
            // mesh has no triangles and nothing is drawn.
            SceneObject.AddComponent<MeshFilter>().Mesh = new Mesh
            {
                Vertices = Array.ConvertAll(polygon.points, static point => new Vector3(point, 0)),
                Triangles = TriangulatorV2.Triangulate(polygon) ?? [],
                Colors = Array.ConvertAll(polygon.points, static point => Color.Lerp(Dawn, Rose, point.Length() / Radius)),
            };
            SceneObject.AddComponent<MeshRenderer>();

            // The band needs an object of its own, because this one already holds the filter and
            // renderer of the star.
            var band = SceneObject.Rect("Band", Transform);
            band.AddComponent<MeshFilter>();
            band.AddComponent<MeshRenderer>();
            band.AddComponent<OutlineRenderer>(it =>
            {
                // The vertices form two rings, the second numbered backwards, so the partner of
                // point i is last - i. With sixteen points last is 31: point 0 pairs with 31 and
                // point 15 with 16.
                var last = 2 * outline.Length - 1;
                // The star is centred on zero, so a point's own direction serves as its outward
                // direction. No point lies at zero, which could not be normalized.
                it._outlineData = Array.ConvertAll(outline,
                    static point =>
                        new OutlineRenderer.OutlineVertexData(new Vector3(point, 0), [Vector3.Normalize(new Vector3(point, 0))]));
                // Two triangles close the gap between each point and the next: i = 0 gives 0, 31,
                // 30 and 0, 30, 1. The remainder brings i = 15 back to point 0, which closes the
                // ring.
                it._triangles = [.. outline.SelectMany(
                    (_, i) => { var next = (i + 1) % outline.Length; return new[] { i, last - i, last - next, i, last - next, next }; })];
                // The band begins a little inside, so that nothing shows between it and the star.
                (it._thickness, it._internalPosition) = (7, 1);
                (it._externalColor, it._internalColor) = (Theme.Teal, Theme.TealLight);
            }).BuildOutline();
        }

        /// <summary>
        /// Sine comes first, so angle 0 points along positive Y and growing angles turn towards
        /// positive X. This puts the first tip of each star at the top.
        /// </summary>
        static Vector2 Direction(float angle) => new(MathF.Sin(angle), MathF.Cos(angle));

        /// <summary>
        /// Even steps lie on the full radius and odd ones at radius * depth, half a tip apart. A
        /// smaller depth therefore cuts deeper notches, and a depth of 1 gives a regular polygon.
        /// </summary>
        static Vector2[] Star(Vector2 center, float radius, int tips, float depth) =>
            [.. Enumerable.Range(0, tips * 2)
                .Select(i => center + Direction(i * MathF.PI / tips) * (i % 2 == 0 ? radius : radius * depth))];
    }
}
