namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>A moving emoji.</summary>
public sealed class AnimatedEmojiChatBalloon : Component
{
    SceneObject? animatedEmojiTemplate;

    public static Element Build() => Area().With<AnimatedEmojiChatBalloon>();

    public void SetupAnimatedEmoji(int emojiCode)
    {
        Destroy(animatedEmojiTemplate);
        animatedEmojiTemplate = ServiceLocator.EmojiManager.GetAnimatedEmojiTemplate(emojiCode)?.Instantiate(Transform);
    }
}

/// <summary>A still picture.</summary>
public sealed class EmojiChatBalloon : Component
{
    public Image emoji = null!;

    public static Element Build() =>
        Driven<EmojiChatBalloon>(static view =>
            Area().With<Image>(image => (view.emoji, image.PreserveAspect, image.RaycastTarget) = (image, true, false)));

    public void Setup(BalloonStyle style, BalloonContents contents) => emoji.Sprite = contents.sprite;
}

/// <summary>A phrase that fades in.</summary>
public sealed class TextChatBalloon : Component
{
    const float FadeTime = 0.6f;

    public TextLabel text = null!;
    public Ease curve = Ease.Linear;

    float? opacity;

    public static Element Build() => Driven<TextChatBalloon>(static view => Text("", 40).Out<TextLabel>(label => view.text = label));

    public void Setup(BalloonContents contents)
    {
        text.Text = PhraseLocalization.GetTranslationText(contents.phrase!) ?? "";
        opacity ??= text.Color.A;
        Tweens.Kill(text);
        text.Color = text.Color.WithAlpha(0);
        text.TweenFade(opacity.Value, FadeTime).SetEase(curve).SetTarget(text);
    }
}
