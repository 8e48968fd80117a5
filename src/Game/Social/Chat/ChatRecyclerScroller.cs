using Harbinet.Sorvel.Chat;

namespace Harbinet.Social;

/// <summary>Shows the messages of a <see cref="ChatManager"/>. The height of each row comes from its text.</summary>
public sealed class ChatRecyclerScroller : Component, IRecyclingListDelegate
{
    /// <summary>What stands between a text and the time behind it.</summary>
    const float TimeRoom = 92;

    const float SystemHeight = 60, SpecialHeight = 200, DateHeight = 64, UnknownHeight = 20;

    public Element textMessageTemplate = null!, dateMessageTemplate = DateChatViewCell.Build();

    /// <summary>The cells of a club's own messages; below, what fills them.</summary>
    public Element? systemMessageTemplate, ingredientMessageTemplate;

    public Action<RecyclingCell, ZivazoChatMessage> fillSystemMessage = static (_, _) => { }, fillIngredientMessage = static (_, _) => { };
    public RecyclingList recyclerScroller = null!;

    /// <summary>Unseen: it measures the texts.</summary>
    public TextLabel heightText = null!;

    /// <summary>Its width is the widest that a text may be.</summary>
    public RectTransform heightArea = null!;

    ChatManager? chatManager;
    bool isClub;
    int rowsShown;
    float widthShown;

    List<ZivazoChatMessage> Messages => chatManager?.ChatMessages ?? [];

    public static Element Build() => Driven<ChatRecyclerScroller>(static list =>
    {
        list.textMessageTemplate = ChatMessageViewCell.Build(list);
        return Area(
            Area(ChatMessageViewCell.MessageText().Out<TextLabel>(label => list.heightText = label))
                .Size(700, 10).With<FriendChatBaloonResizer>()
                .With<CanvasGroup>(static unseen => (unseen.Alpha, unseen.BlocksRaycasts) = (0, false))
                .Do(built => list.heightArea = built.RectTransform!),
            ScrollView(Axis.Vertical, 0)
                .With<RecyclingList>(rows => (list.recyclerScroller, rows.Spacing, rows.Padding) = (rows, 14, new(0, 0, 10, 10))));
    });

    /// <param name="topMargin">Room for what lies over the beginning of the list.</param>
    public void SetupScroll(ChatManager manager, bool scrollToLast, bool isClub = false, int topMargin = 10)
    {
        (chatManager, this.isClub) = (manager, isClub);
        recyclerScroller.Padding = new(0, 0, topMargin, 10);
        recyclerScroller.Delegate = this;
        ReloadScroll(scrollToLast);
    }

    public void ReloadScroll(bool scrollToLast) => Reload(scrollToLast ? 1 : null);

    /// <param name="scrollPositionFactor">From 0, the start, to 1.</param>
    public void ReloadScroll(float scrollPositionFactor) => Reload(scrollPositionFactor);

    /// <summary>After messages were added: whoever was at the end sees them, and for anybody else the rows stay where they are.</summary>
    public void AddRuntimeMessage()
    {
        var isAtEnd = recyclerScroller.ActiveCells is not [.., var last] || last.DataIndex >= rowsShown - 1;
        ReloadScroll(isAtEnd);
    }

    /// <summary>The size of a text's balloon. The time stands at the end of the last line, or below it where there is no room.</summary>
    public Vector2 SizeOf(string text)
    {
        var most = heightArea.Width;
        heightText.Text = text;
        heightText.RectTransform.SetSize(new Vector2(most, 10));
        var width = MathF.Min(MathF.Ceiling(heightText.PreferredSize.X) + 1, most);
        var height = heightText.PreferredHeight;
        heightText.RectTransform.SetSize(new Vector2(most, height));
        var end = heightText.GetCaret(text.Length).Position.X - heightText.RectTransform.Rect.XMin + TimeRoom;
        if (end > most)
            height += 30;
        return new Vector2(end > most ? MathF.Max(width, TimeRoom) : MathF.Max(width, end), height) + 2 * ChatMessageViewCell.Padding;
    }

    /// <summary>Who has written the row before; nobody when that is no player's message.</summary>
    public string GetPreviousTextSender(int dataIndex) =>
        dataIndex > 0 && ChatMessageUtils.IsChatMessageTextual(Messages[dataIndex - 1]) ? Messages[dataIndex - 1].senderId : "";

    public int GetCellCount(RecyclingList list) => Messages.Count;

    public float GetCellSize(RecyclingList list, int dataIndex)
    {
        var message = Messages[dataIndex];
        var name = isClub && message.senderId != ServiceLocator.UserId && message.senderId != GetPreviousTextSender(dataIndex)
            ? ChatMessageViewCell.NameHeight
            : 0;
        return ChatMessageUtils.TypeOf(message) switch
        {
            MessageType.textual => SizeOf(message.GetContent<ChatTextMessage>().message).Y + name,
            MessageType.emoji or MessageType.new_emoji => ChatMessageViewCell.EmojiSize + 8 + name,
            MessageType.date => DateHeight,
            MessageType.special => SpecialHeight,
            MessageType.ClubSystemMessage => SystemHeight,
            _ => UnknownHeight,
        };
    }

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var message = Messages[dataIndex];
        switch (ChatMessageUtils.TypeOf(message))
        {
            case MessageType.date when message is ChatDateMessage date:
                var line = list.GetCell<DateChatViewCell>(dateMessageTemplate);
                line.SetData(date);
                return Named(line, "Date: ");
            case MessageType.special when ingredientMessageTemplate is not null
                && ChatMessageUtils.GetClubChatMessageTypeEnum(message) == ChatMessageUtils.ClubChatMessageType.Request:
                return Filled(ingredientMessageTemplate, fillIngredientMessage, "Donation: ");
            case MessageType.special or MessageType.ClubSystemMessage when systemMessageTemplate is not null:
                return Filled(systemMessageTemplate, fillSystemMessage, "System Message: ");
            default:
                var cell = list.GetCell<ChatMessageViewCell>(textMessageTemplate);
                cell.SetData(message, isClub, GetPreviousTextSender(dataIndex));
                return Named(cell, "Textual Message: ");
        }

        RecyclingCell Filled(Element template, Action<RecyclingCell, ZivazoChatMessage> fill, string prefix)
        {
            var cell = list.GetCell<RecyclingCell>(template);
            fill(cell, message);
            return Named(cell, prefix);
        }

        RecyclingCell Named(RecyclingCell cell, string prefix)
        {
            cell.Name = prefix + dataIndex;
            return cell;
        }
    }

    /// <summary>Another width breaks the lines elsewhere.</summary>
    protected override void OnLateUpdate()
    {
        if (chatManager is null || widthShown == heightArea.Width)
            return;
        ReloadScroll(scrollToLast: true);
    }

    void Reload(float? position)
    {
        (rowsShown, widthShown) = (Messages.Count, heightArea.Width);
        recyclerScroller.ReloadData(position);
    }
}

/// <summary>The widest that the text of a balloon may be.</summary>
public sealed record FriendChatSizeData(int MaxWidthP, int MaxWidthL);

/// <summary>Gives its object the width for a window that stands, or lies.</summary>
public sealed class FriendChatBaloonResizer : WindowFollower
{
    public FriendChatSizeData data = new(724, 800);

    public override void FindPlace() =>
        RectTransform.SizeDelta = RectTransform.SizeDelta with { X = ScreenShape.IsLandscape ? data.MaxWidthL : data.MaxWidthP };
}
