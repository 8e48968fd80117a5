namespace Harbinet.Players;

/// <summary>A sticker on its page, with the number of its copies. One that has just come is glued in.</summary>
public sealed class StickerElementTemplate : Component
{
    public float stickerGluedDuration = 0.4f;
    public float initialScale = 1.6f;
    public float initialTurn = 7;
    public float finalScale = 1;
    public float initialDelay = 0.3f;
    public Ease stickerGluedCurve = Ease.OutCubic;

    Image stickerImageNotOwned = null!, stickerImageOwned = null!;
    TextLabel counterText = null!;
    SceneObject counterBox = null!, emptyPlace = null!;

    public static readonly Vector2 Size = new(200, 240);

    public static Element Build() => Area().Size(Size.X, Size.Y).With<StickerElementTemplate>(static cell => cell.Transform.Build(
        Picture("albums/sticker-frame-empty").Fill().Do(built => cell.emptyPlace = built).Containing(
            Window(Picture("albums/sticker-frame", Color.White.WithAlpha(0.36f)).Inset(-16)
                .Out<Image>(image => (cell.stickerImageNotOwned = image).Material = Material.Grey)).Inset(16),
            Icon("icons/lock", 62)),
        Picture("albums/sticker-frame").Fill().Out<Image>(image => cell.stickerImageOwned = image),
        Pill("sun", Text("", 26, Theme.OnSun, FontWeight.ExtraBold).Fill(-12, 0, -12, 0)).Size(72, 46).At(Vector2.One, -26, -18)
            .Do(built => cell.counterBox = built).Out<TextLabel>(label => cell.counterText = label)));

    /// <param name="started">Gets the index when the new copies appear.</param>
    public void Fill(ClientCollectible sticker, int newCopies, float delay, int index, Action<int>? started)
    {
        var copiesBefore = sticker.Quantity - newCopies;
        stickerImageNotOwned.Sprite = stickerImageOwned.Sprite = sticker.Sprite;
        stickerImageOwned.Transform.LocalScale = Scale(finalScale);
        emptyPlace.SetActive(copiesBefore <= 0);
        stickerImageOwned.SceneObject.SetActive(copiesBefore > 0);
        counterBox.SetActive(copiesBefore > 0);
        counterText.Text = $"x{copiesBefore}";
        if (!sticker.Owned || newCopies == 0)
            return;

        var arrival = copiesBefore > 0 ? Punch(0.4f, stickerGluedDuration) : GlueIn(initialDelay + delay);
        arrival.SetEase(stickerGluedCurve).SetDelay(initialDelay + delay).OnStart(() =>
        {
            stickerImageOwned.SceneObject.SetActive(true);
            counterText.Text = $"x{sticker.Quantity}";
            started?.Invoke(index);
        });
    }

    static Vector3 Scale(float scale) => new(scale, scale, 1);

    Tween GlueIn(float delay)
    {
        (stickerImageOwned.Transform.LocalScale, stickerImageOwned.Color) = (Scale(initialScale), Color.White.WithAlpha(0));
        stickerImageOwned.Transform.LocalRotation = initialTurn;
        stickerImageOwned.Transform.TweenRotation(-initialTurn, stickerGluedDuration).SetDelay(delay);
        stickerImageOwned.TweenFade(1, stickerGluedDuration).SetDelay(delay);
        return stickerImageOwned.Transform.TweenScale(Scale(finalScale), stickerGluedDuration).OnComplete(() =>
        {
            emptyPlace.SetActive(false);
            counterBox.SetActive(true);
            Punch(0.1f, 0.3f);
        });
    }

    Tween Punch(float strength, float seconds) =>
        counterBox.Transform.TweenPunchScale(new Vector3(strength), seconds, vibrations: 0, elasticity: 0);
}
