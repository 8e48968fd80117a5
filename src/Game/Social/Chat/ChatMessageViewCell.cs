using System.Globalization;
using Harbinet.Club;
using Harbinet.Players;
using Harbinet.Sorvel.Chat;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Social;

/// <summary>A message in its balloon, or an emoji without one: mine at the right, theirs at the left.</summary>
public sealed class ChatMessageViewCell : RecyclingCell
{
    /// <summary>How far a balloon reaches past its text.</summary>
    public static readonly Vector2 Padding = new(28, 24);

    public const float NameHeight = 40, EmojiSize = 164, TextSize = 30;

    const float TailRoom = 24, TailDown = 44;
    const double GrowingSeconds = 0.18;

    /// <summary>For the portraits in a club's chat.</summary>
    const float PortraitRoom = 112;

    public TextLabel userNameText = null!, messageText = null!, timeText = null!;
    public RectTransform emojiSocket = null!, messageRect = null!;
    public Image emojiPicture = null!, background = null!, triangle = null!;
    public Transform emojiTemplateSocket = null!;
    public ProfileFillerV2 portrait = null!;

    /// <summary>Behind the name of whoever leads the club.</summary>
    public SceneObject ownerSign = null!;

    /// <summary>The list, which says how large a text's balloon is.</summary>
    public ChatRecyclerScroller scroller = null!;

    SceneObject? emojiTemplateInstance;

    /// <summary>The message that has just come. A list that is filled anew meanwhile doesn't stop it.</summary>
    string growing = "";

    public static Element Build(ChatRecyclerScroller scroller) => Driven<ChatMessageViewCell>(cell => Area(
        Text("", 26, Theme.Teal, FontWeight.ExtraBold, TextAlignment.CapitalLeft).Verbatim().Top(NameHeight, 0, TailRoom + 12)
            .Out<TextLabel>(label => cell.userNameText = label),
        Icon("clubs/role-owner", 34).At(new Vector2(0, 1)).Hidden().Do(built => cell.ownerSign = built),
        PlayerPortrait(88).At(new Vector2(0, 1), 62, -78).Hidden().Out<ProfileFillerV2>(filler => cell.portrait = filler),
        Area(
            Picture("chat/balloon-mine").Fill().Out<Image>(image => cell.background = image),
            Picture("chat/tail-mine").Out<Image>(image => cell.triangle = image),
            MessageText().Out<TextLabel>(label => cell.messageText = label)
        ).Do(built => cell.messageRect = built.RectTransform!),
        Area(
            Area().Size(EmojiSize, EmojiSize).At(new Vector2(0.5f))
                .With<Image>(image => (image.PreserveAspect, image.RaycastTarget) = (true, false))
                .Out<Image>(image => cell.emojiPicture = image),
            Area().Size(EmojiSize, EmojiSize).At(new Vector2(0.5f)).Do(built => cell.emojiTemplateSocket = built.Transform)
        ).Size(EmojiSize, EmojiSize).Do(built => cell.emojiSocket = built.RectTransform!),
        Text("", Theme.SmallestText, Theme.Muted, FontWeight.SemiBold, TextAlignment.CapitalRight).Size(80, 30)
            .Out<TextLabel>(label => cell.timeText = label)
    ).Do(_ => cell.scroller = scroller));

    /// <summary>A text of a message; its size is the same wherever it is measured.</summary>
    public static Element MessageText() =>
        Text("", TextSize, weight: FontWeight.SemiBold, align: TextAlignment.UpperLeft, wrap: true).Verbatim()
            .Out<TextLabel>(static label => (label.AutoSize, label.Overflow) = (false, TextOverflow.Overflow));

    /// <summary>The local time at which the message came.</summary>
    public static string TimeOf(ChatMessage message) =>
        DateTimeUtils.ParseStringToDate(message.createTime, "O").ToLocalTime().ToString("HH:mm", CultureInfo.InvariantCulture);

    /// <param name="previousSender">Who has written the message before, if that was one of a player.</param>
    public void SetData(ZivazoChatMessage message, bool isClub, string previousSender)
    {
        var isMine = message.senderId == ServiceLocator.UserId;
        var hasName = isClub && !isMine && message.senderId != previousSender;
        Destroy(emojiTemplateInstance);
        emojiTemplateInstance = null;
        userNameText.SceneObject.SetActive(hasName);
        userNameText.Text = hasName ? RuzuraDeze.FormatUserName(message.senderName) : "";
        ShowPortrait(hasName ? message : null, isClub);
        timeText.Text = TimeOf(message);

        var isEmoji = message.messageType is nameof(MessageType.emoji) or nameof(MessageType.new_emoji);
        messageRect.SceneObject.SetActive(!isEmoji);
        emojiSocket.SceneObject.SetActive(isEmoji);
        var content = isEmoji ? emojiSocket : messageRect;
        if (isEmoji)
            ShowEmoji(message);
        else
            ShowText(message, isMine);
        PlaceAtSide(content, isMine, TailRoom + (isClub && !isMine ? PortraitRoom : 0), hasName ? NameHeight : 0);
        PlaceTime(content, isMine, isEmoji);

        if (!message.shown)
            Grow(content, message);
        else if (growing != message.messageId)
            StandStill();
        message.shown = true;
    }

    /// <summary>Lets the message grow from its upper corner at the writer's side.</summary>
    void Grow(RectTransform content, ZivazoChatMessage message)
    {
        StandStill();
        growing = message.messageId;
        content.LocalScale = new Vector3(0.2f, 0.2f, 1);
        content.TweenScale(Vector3.One, GrowingSeconds).SetEase(Ease.OutBack);
    }

    void StandStill()
    {
        growing = "";
        foreach (var content in (RectTransform[])[messageRect, emojiSocket])
        {
            Tweens.Kill(content);
            content.LocalScale = Vector3.One;
        }
    }

    /// <param name="message">The first of several by one sender.</param>
    void ShowPortrait(ZivazoChatMessage? message, bool isClub)
    {
        userNameText.RectTransform.OffsetMin =
            userNameText.RectTransform.OffsetMin with { X = TailRoom + 12 + (isClub ? PortraitRoom : 0) };
        portrait.SceneObject.SetActive(message is not null);
        var member = message is null ? null : ServiceLocator.ClubManager.clubData?.Find(message.senderId);
        ownerSign.SetActive(member?.Title == ClubTitle.owner);
        if (message is null)
            return;
        portrait.Show(member?.GetUser() ?? new() { UserId = message.senderId, Username = message.senderName });
        ownerSign.RectTransform!.AnchoredPosition =
            new(userNameText.RectTransform.OffsetMin.X + userNameText.PreferredWidth + 24, -NameHeight / 2);
    }

    static void PlaceAtSide(RectTransform content, bool isMine, float room, float down)
    {
        var side = isMine ? 1 : 0;
        var size = content.Size;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(side, 1);
        content.SizeDelta = size;
        content.AnchoredPosition = new Vector2(isMine ? -room : room, -down);
    }

    void ShowText(ZivazoChatMessage message, bool isMine)
    {
        var text = message.GetContent<ChatTextMessage>().message;
        var size = scroller.SizeOf(text);
        messageText.Text = text;
        messageText.RectTransform.Stretch(Padding.X, Padding.Y, Padding.X, Padding.Y);
        messageRect.AnchorMin = messageRect.AnchorMax = Vector2.Zero;
        messageRect.SizeDelta = size;
        var kind = isMine ? "mine" : "theirs";
        background.Sprite = Sprites.Get($"chat/balloon-{kind}");
        triangle.Sprite = Sprites.Get($"chat/tail-{kind}");
        var tail = triangle.RectTransform;
        tail.Pivot = triangle.Sprite.Pivot / triangle.Sprite.Rect.Size;
        tail.AnchorMin = tail.AnchorMax = new Vector2(isMine ? 1 : 0, 1);
        tail.AnchoredPosition = new Vector2(0, -TailDown);
    }

    /// <summary>Inside a balloon at the end of its last line; beside an emoji.</summary>
    void PlaceTime(RectTransform content, bool isMine, bool isEmoji)
    {
        timeText.Color = isMine && !isEmoji ? Theme.Teal : Theme.Muted;
        var time = timeText.RectTransform;
        time.AnchorMin = time.AnchorMax = content.AnchorMin;
        time.Pivot = new Vector2(1, 0);
        var right = isMine ? content.AnchoredPosition.X : content.AnchoredPosition.X + content.Width;
        var bottom = content.AnchoredPosition.Y - content.Height;
        time.AnchoredPosition = isEmoji
            ? new Vector2(isMine ? right - content.Width - 12 : right + 78, bottom + 10)
            : new Vector2(right - Padding.X, bottom + Padding.Y);
    }

    void ShowEmoji(ZivazoChatMessage message)
    {
        emojiSocket.AnchorMin = emojiSocket.AnchorMax = Vector2.Zero;
        emojiSocket.SizeDelta = new Vector2(EmojiSize);
        var isNew = message.messageType == nameof(MessageType.new_emoji);
        emojiPicture.SceneObject.SetActive(!isNew);
        var text = message.GetContent<ChatTextMessage>().message;
        if (isNew)
        {
            var id = text.Replace(ChatMessageUtils.newEmojiPattern, "");
            var emoji = ServiceLocator.EmojiManager;
            emojiTemplateInstance =
                (message.shown ? emoji.GetStaticEmojiTemplate(id) : emoji.GetAnimatedEmojiTemplate(id))?.Instantiate(emojiTemplateSocket);
            return;
        }

        var shown = text.StartsWith(ChatMessageUtils.oldEmojiPattern, StringComparison.Ordinal)
            ? ClassicEmoji.Find(text[ChatMessageUtils.oldEmojiPattern.Length..])
            : ClassicEmoji.Find(message.GetContent<ChatEmojiMessage>().emojiId);
        emojiPicture.Sprite = shown is null ? null : Sprites.Get(shown.Picture);
    }
}

/// <summary>The date before the first message of a day.</summary>
public sealed class DateChatViewCell : RecyclingCell
{
    public TextLabel dateText = null!;

    public static Element Build() =>
        Driven<DateChatViewCell>(static cell => Picture("chat/line").Size(230, 52).At(new Vector2(0.5f)).Containing(
            Text("", 26, weight: FontWeight.Bold).Fill(16, 2, 16, 0).Out<TextLabel>(label => cell.dateText = label)));

    public void SetData(ChatDateMessage message) =>
        dateText.Text = message.date.ToLocalTime().ToString("dd/MM/yyyy", CultureInfo.InvariantCulture);
}
