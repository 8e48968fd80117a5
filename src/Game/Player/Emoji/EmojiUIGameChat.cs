using Zivazo.ChatPacks;

namespace Harbinet.Emoji;

/// <summary>One of the emoji that a player has at hand during a match.</summary>
public sealed class EmojiUIGameChat : Component
{
    Transform background = null!;
    SceneObject? staticView;
    int number;
    Action<ChatElement>? send;
    Action? close;

    public static Element Build() => Driven<EmojiUIGameChat>(static slot => Area(
            Picture("ui/well-dark").Fill(),
            Area().Inset(8).Do(built => slot.background = built.Transform)).Named("Face"))
        .Pressable()
        .Do(static built => built.GetComponent<Button>()!.OnClick.AddListener(built.GetComponent<EmojiUIGameChat>()!.SendEmojiCode));

    /// <summary>A slot keeps the first picture that it gets.</summary>
    public void Fill(EmojiTemplate? template, string emojiId, Action<ChatElement>? chatCallback, Action? closeCallback)
    {
        (number, send, close) = (EmojiManager.ConvertEmojiId(emojiId), chatCallback, closeCallback);
        staticView ??= template?.Instantiate(background);
    }

    public void PopUp() => background.TweenPunchScale(new Vector3(0.15f, 0.15f, 0), 0.3, vibrations: 0, elasticity: 0);

    public void SendEmojiCode()
    {
        if (NewEmojiChatElement.Create(number) is { } element)
            send?.Invoke(element);
        close?.Invoke();
    }
}
