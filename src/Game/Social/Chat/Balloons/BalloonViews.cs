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
        Driven<EmojiChatBalloon>(static view => Area().With<Image>(image => (view.emoji, image.PreserveAspect, image.RaycastTarget) = (image, true, false)));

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

/// <summary>What was taken in the classic game.</summary>
public sealed class ZivazoContractBalloon : Component
{
    public PhraseLocalizedText text = null!;

    public static Element Build() =>
        Driven<ZivazoContractBalloon>(static view => Text("", 40).With<PhraseLocalizedText>(phrase => view.text = phrase));

    public void Setup(BalloonStyle style, BalloonContents contents) => text.PhraseName = contents.phrase ?? "";
}

/// <summary>A bid of Coinche: a phrase with its points, and the suit.</summary>
public sealed class CoincheContractBalloon : Component
{
    public PhraseLocalizedTextArgs value = null!;
    public Image suit = null!;

    public static Element Build() => Driven<CoincheContractBalloon>(static view => Row(12,
        Text("", 40).With<PhraseLocalizedTextArgs>(phrase => view.value = phrase),
        Icon("suits/hearts", 46).Out<Image>(image => view.suit = image)));

    public void Setup(BalloonStyle style, BalloonContents contents)
    {
        (value.Args, value.PhraseName) = (contents.args, contents.phrase ?? "");
        value.UpdateLocalization();
        suit.SceneObject.SetActive(contents.sprite is not null);
        if (contents.sprite is not null)
            suit.Sprite = contents.sprite;
    }
}

/// <summary>A text that may be a player's own, and so is shown as typed.</summary>
public sealed class UntranslatedTextBalloon : Component
{
    public TextLabel text = null!;

    public static Element Build() => Driven<UntranslatedTextBalloon>(static view =>
        Text("", 40).Out<TextLabel>(label => (view.text, label.RichText) = (label, false)));

    public void Setup(BalloonStyle style, BalloonContents contents) => text.Text = contents.phrase ?? "";
}
