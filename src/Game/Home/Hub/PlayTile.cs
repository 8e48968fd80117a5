using Harbinet.FTUE;
using ZivazoV2;

namespace Harbinet.Home;

/// <summary>The way to the tables. With room to spare it shows the player's best table behind the winning hand.</summary>
public sealed class PlayTile : Component
{
    RectTransform view = null!;
    Image place = null!;
    RectTransform light = null!;
    RectTransform hand = null!;
    RectTransform word = null!;
    RectTransform mode = null!;

    public static Element Build() => Area().Named("play-tile").With<PlayTile>(static tile => tile.Transform.Build(
        Area(Area(
                Around("ui/glow-key", 0.8f, 0.5f),
                Picture("home/ground-sun").Fill(),
                Window(Picture("home/shine", Color.White.WithAlpha(0.75f)).Do(built => tile.light = built.RectTransform!))
                    .Fill(12, 24, 12, 12),
                FramedPicture("table/place-village-square").Do(built =>
                    (tile.view, tile.place) = (built.RectTransform!, built.Find("place-village-square")!.GetComponent<Image>()!)),
                Picture(CardPictures.Lettered("home/tile-play")).Do(built => tile.hand = built.RectTransform!),
                Row(16, Text("", 84, Theme.OnSun, FontWeight.ExtraBold).Phrase("tables_play"), Icon("glyphs/play", 56, Theme.OnSun))
                    .Containing(FirstStepHand.Build(FirstStepIds.PlayMatch).OutsideLayout().At(new Vector2(1, 0.5f), -30, 14))
                    .Size(420, 110).Do(built => tile.word = built.RectTransform!)).Named("Face"))
            .Named("play").Pressable().OnEnter().With<LoadSceneButton>(static it => it.sceneName = ChooseTablePanelScene.SceneName),
        HomeFilterController.Build().Do(built => tile.mode = built.RectTransform!)));

    /// <summary>The parts are placed from the tile's middle.</summary>
    public void Arrange(Vector2 size)
    {
        var (right, top) = (size.X / 2, size.Y / 2);
        view.SceneObject.SetActive(size.X > 800 || size is { X: > 600, Y: > 600 });
        if (size.X > 800)
        {
            view.Stretch(24, 36, 530, 24);
            Stack(new Vector2(right - 268, 146), 0.8f, new Vector2(right - 268, -48), 1,
                new Vector2(right - 268, -146), new Vector2(480, 84));
        }
        else if (size is { X: > 600, Y: > 600 })
        {
            view.Stretch(24, 286, 24, 24);
            Stack(new Vector2(0, top - 276), 1, new Vector2(0, 188 - top), 1, new Vector2(0, 80 - top), new Vector2(size.X - 60, 84));
        }
        else if (size.Y > 400)
        {
            Stack(new Vector2(0, 116), 0.66f, new Vector2(0, -66), 0.72f, new Vector2(0, -158),
                new Vector2(MathF.Min(480, size.X - 36), 60));
        }
        else
        {
            Stack(new Vector2(146 - right, 20), 0.66f, new Vector2(124, 48), 0.82f, new Vector2(124, -38), new Vector2(316, 62));
        }
    }

    protected override void OnEnable()
    {
        if (ServiceLocator.GameTableCollection.GetMaxUnlockedTable() is { } best)
            place.Sprite = Sprites.Get(best.Look().Picture);
    }

    void Stack(Vector2 handAt, float handScale, Vector2 wordAt, float wordScale, Vector2 modeAt, Vector2 modeSize)
    {
        Put(light, handAt, 1.5f);
        Put(hand, handAt, handScale);
        Put(word, wordAt, wordScale);
        Put(mode, modeAt, modeSize.Y / 84);
        mode.SizeDelta = modeSize * 84 / modeSize.Y;

        static void Put(RectTransform part, Vector2 at, float scale) =>
            (part.AnchoredPosition, part.LocalScale) = (at, new Vector3(scale, scale, 1));
    }
}
