namespace Zivazo.ChatPacks.UI.Balloon;

/// <summary>What a balloon is to show. Each style reads its own part.</summary>
public struct BalloonContents
{
    /// <summary>A phrase's key, or a plain text.</summary>
    public string? phrase;

    public Sprite? sprite;
    public int emojiCode;

    /// <summary>The values that stand in the phrase.</summary>
    public object?[]? args;

    public override readonly string ToString() =>
        $"[BalloonContents: phrase = {phrase}, sprite = {sprite}, args = {(args is null ? "(null)" : $"[{string.Join(", ", args)}]")}]";
}

/// <summary>Chooses the view of a balloon that shows the contents, and fills it.</summary>
public abstract class BalloonStyle
{
    public abstract void Fill(PlayerBalloon balloon, BalloonContents contents);
}

/// <summary>Whatever players can send: a moving emoji, a still one, or a phrase.</summary>
public sealed class ChatBalloonStyle : BalloonStyle
{
    public override void Fill(PlayerBalloon balloon, BalloonContents contents)
    {
        if (contents.emojiCode >= Harbinet.Emoji.NewEmojiChatElement.MIN_CHAT_ID)
            balloon.ModeSelector.Select<AnimatedEmojiChatBalloon>()?.SetupAnimatedEmoji(contents.emojiCode);
        else if (contents.sprite is not null)
            balloon.ModeSelector.Select<EmojiChatBalloon>()?.Setup(this, contents);
        else if (!string.IsNullOrEmpty(contents.phrase))
            balloon.ModeSelector.Select<TextChatBalloon>()?.Setup(contents);
    }
}
