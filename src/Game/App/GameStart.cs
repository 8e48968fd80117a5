using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.App;

/// <summary>The first thing that runs once the window stands.</summary>
public static class GameStart
{
    public static void Run()
    {
        SceneManager.Register("First", Build);
        SceneManager.Load("First");
    }

    /// <summary>A card that turns over and a button that deals the next one.</summary>
    static void Build(Scene scene)
    {
        var canvas = SceneObject.Rect("Canvas");
        canvas.AddComponent<Canvas>();
        canvas.AddComponent<CanvasScaler>(scaler => scaler.ScreenMatchMode = ScreenMatchMode.Expand);

        Picture("Room", canvas, "table/room-portrait", new Vector2(1920), Vector2.Zero);
        Picture("Logo", canvas, "table/logo", new Vector2(520, 200), new Vector2(0, 620));
        var card = Picture("Card", canvas, "cards/ace-hearts", new Vector2(420, 588), new Vector2(0, 60));
        card.SceneObject.AddComponent<AudioSource>();
        var button = Picture("Deal", canvas, "ui/button-sun", new Vector2(420, 150), new Vector2(0, -560));
        button.ImageType = ImageType.Sliced;
        button.SceneObject.AddComponent<Button>(button => button.OnClick.AddListener(() => TurnOver(card)));
        var label = SceneObject.Rect("Label", button.Transform);
        label.RectTransform!.Stretch(bottom: 12);
        label.AddComponent<TextLabel>(text =>
        {
            text.Text = "Next card";
            text.FontSize = 50;
            text.Weight = FontWeight.ExtraBold;
            text.Alignment = TextAlignment.CapitalCenter;
            text.Color = Color.Hex("#5A2E08");
            text.RaycastTarget = false;
        });

        card.Transform.TweenRotation(new Vector3(0, 0, 4), 1.5).SetEase(Ease.InOutSine).SetLoops(-1, LoopType.Yoyo);
    }

    static Image Picture(string name, SceneObject parent, string sprite, Vector2 size, Vector2 place)
    {
        var picture = SceneObject.Rect(name, parent.Transform);
        picture.RectTransform!.SizeDelta = size;
        picture.RectTransform.AnchoredPosition = place;
        return picture.AddComponent<Image>(image => image.Sprite = Sprites.Get(sprite));
    }

    static void TurnOver(Image card)
    {
        string[] ranks = ["7", "8", "9", "10", "jack", "queen", "king", "ace"];
        string[] suits = ["hearts", "clubs", "diamonds", "spades"];
        var next = Sprites.Get($"cards/{Random.Shared.GetItems(ranks, 1)[0]}-{Random.Shared.GetItems(suits, 1)[0]}");
        card.GetComponent<AudioSource>()!.PlayOneShot(AudioClip.Get("effects/giveCard"));
        Tweens.Kill(card);
        new Sequence()
            .Append(card.Transform.TweenScale(new Vector3(0, 1, 1), 0.11).SetEase(Ease.InQuad))
            .AppendCallback(() => card.Sprite = next)
            .Append(card.Transform.TweenScale(Vector3.One, 0.15).SetEase(Ease.OutBack))
            .SetTarget(card);
    }
}
