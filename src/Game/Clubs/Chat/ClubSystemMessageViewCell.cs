using Harbinet.Social;
using Harbinet.Sorvel.Chat;
using static Harbinet.Sorvel.Clubs.ClubsConstants.SystemMessageChatType;

namespace Harbinet.Club;

/// <summary>A line of the club's own in its chat.</summary>
public sealed class ClubSystemMessageViewCell : RecyclingCell
{
    const float BandHeight = 52;

    public TextLabel text = null!;
    public Image background = null!;
    public Sprite normalNotification = Sprites.Get("chat/line"), leaveNotification = Sprites.Get("chat/line-left");
    public Sprite goldNotification = Sprites.Get("chat/line-gold"), fireNotification = Sprites.Get("chat/line-fire");
    public Color normalColor = Theme.Ink, leaveColor = Theme.Muted, goldColor = Theme.OnSun, fireColor = Color.White;

    /// <summary>What the text needs at its left and right for the band's ends.</summary>
    public Vector4 normalOffset = new(32, 32, 0, 0), goldOffset = new(60, 60, 0, 0), fireOffset = new(60, 60, 0, 0);

    public static Element Build() =>
        Driven<ClubSystemMessageViewCell>(static cell => Picture("chat/line").Size(400, BandHeight).At(new Vector2(0.5f))
            .Out<Image>(image => cell.background = image)
            .Containing(Text("", 26).Fill(0, 2).Out<TextLabel>(label => cell.text = label)));

    public void SetData(ZivazoChatMessage message)
    {
        if (message is ClubChatSpecialMessage special)
            Show(special);
        else
            SetData(message as ClubChatSystemMessage);
    }

    /// <summary>Nothing is shown of what the players needn't know.</summary>
    public void SetData(ClubChatSystemMessage? systemMessage)
    {
        var isShown =
            systemMessage?.Subtype is CLUB_JOIN_ACCEPT or CLUB_JOIN_REFUSE or CLUB_PROMOTION or CLUB_DEMOTION or CLUB_KICK or CLUB_LEAVE;
        SceneObject.SetActive(isShown);
        if (!isShown)
            return;
        var hasLeft = systemMessage!.Subtype == CLUB_LEAVE;
        SetCellGraphic(hasLeft ? leaveNotification : normalNotification, hasLeft ? leaveColor : normalColor, normalOffset,
            ChatMessageUtils.GetSystemMessageFormat(systemMessage), systemMessage);
    }

    void Show(ClubChatSpecialMessage message)
    {
        SceneObject.SetActive(true);
        var (name, isPass) = (RuzuraDeze.FormatUserName(message.specialContent.who_name).EscapeMarkup(),
            message.Subtype == ChatSpecialMessageContent.PassPurchase);
        SetCellGraphic(
            isPass ? goldNotification : fireNotification, isPass ? goldColor : fireColor, isPass ? goldOffset : fireOffset,
            (isPass ? "club_chat_pass" : "club_chat_fire").GetLocalization(name), message);
    }

    void SetCellGraphic(Sprite sprite, Color textColor, Vector4 offset, string words, ZivazoChatMessage message)
    {
        (background.Sprite, text.Color, text.Text) = (sprite, textColor, words);
        text.RectTransform.Stretch(offset.X, 2, offset.Y, 0);
        var room = ((RectTransform)Transform.Parent!).Width - 20;
        text.AutoSize = false;
        background.RectTransform.SizeDelta =
            new(MathF.Min(room, MathF.Ceiling(text.PreferredSize.X) + 2 + offset.X + offset.Y), BandHeight);
        text.AutoSize = true;
        if (!message.shown)
            Transform.TweenPunchScale(new Vector3(0.07f, 0.07f, 0), 0.4, vibrations: 0, elasticity: 0).SetEase(Ease.OutBack);
        message.shown = true;
    }
}
