using Zivazo.ChatPacks.UI.Balloon;

namespace ZivazoV2;

/// <summary>
/// What the players say: one balloon beside each portrait, the last thing said. The emoji that they send take its place for a
/// while, one after the other.
/// </summary>
public sealed class Balloons : Component
{
    const float BesidePortrait = 104;
    const float Height = 98;

    /// <summary>A balloon with an emoji.</summary>
    const float EmojiWidth = 156, EmojiHeight = 122;

    /// <summary>How long a bid can be read before the next emoji covers it.</summary>
    const float ReadingTime = 2;

    const float TextSize = 40;
    const float SignSize = 46;
    const float SignGap = 12;

    /// <summary>Longer texts wrap.</summary>
    const float LongestText = 400;

    /// <summary>With less between portrait and hand, the local player's balloon stands above the portrait.</summary>
    const float LeastRoom = 230;

    readonly Dictionary<PlayerID, (SceneObject Balloon, Vector2 Offset, bool IsBeside)> shown = [];
    readonly Dictionary<PlayerID, Routine> hiding = [];

    /// <summary>How to say again what holds until the player says something else.</summary>
    readonly Dictionary<PlayerID, Action> said = [];

    readonly Dictionary<PlayerID, PlayerBalloon> chats = [];
    readonly ChatBalloonStyle chatStyle = new();

    public TableView Table { get; set; } = null!;

    /// <summary>One for each seat, from the bottom on.</summary>
    public string[] PlayerIds { get; set; } = ["", "", "", ""];

    /// <summary>A text, with a suit behind it when there is one.</summary>
    public void Say(PlayerID player, string text, string? suitPicture = null, bool hot = false, float seconds = 0)
    {
        var ink = suitPicture is null && !hot ? Theme.Muted : Theme.Ink;
        // Some of it is written by other players, who must not write tags.
        var words = Text(text, TextSize, ink, FontWeight.ExtraBold, wrap: true)
            .Do(static built => built.GetComponent<TextLabel>()!.RichText = false);
        var content = suitPicture is null ? words
            : Area(words.Fill(right: SignSize + SignGap), Icon(suitPicture, SignSize).At(new Vector2(1, 0.5f), -SignSize / 2));
        var signWidth = suitPicture is null ? 0 : SignSize + SignGap;
        Hush(player);
        Show();
        if (seconds > 0)
            hiding[player] = StartRoutine(HideAfter(player, seconds));
        else
            said[player] = Show;

        void Show() => this.Show(player, content, signWidth, hot);
    }

    /// <summary>What the player had said before, such as a bid, comes back after the last emoji.</summary>
    public void Display(PlayerID player, int emojiId)
    {
        if (!chats.TryGetValue(player, out var chat))
        {
            var built = PlayerBalloon.Build(AnimatedEmojiChatBalloon.Build())
                .Size(EmojiWidth, EmojiHeight).Named($"chat-{player}")(Table.Overlay);
            chats[player] = chat = built.GetComponent<PlayerBalloon>()!;
            chat.Popped += () =>
            {
                StopHiding(player);
                Clear(player);
                PlaceChat(player);
            };
            chat.Emptied += () =>
            {
                if (!shown.ContainsKey(player) && said.TryGetValue(player, out var again))
                    again();
            };
        }

        chat.playerId = PlayerIds[(int)player];
        chat.Display(emojiId, chatStyle);
    }

    /// <param name="width">What the content needs beside its text.</param>
    void Show(PlayerID player, Element content, float width, bool hot)
    {
        if (chats.TryGetValue(player, out var chat))
            chat.GiveWay(ReadingTime);
        var side = IsBeside(player);
        var balloon = Balloon(side ? "left" : "down", hot, content).Named($"balloon-{player}")(Table.Overlay);
        if (balloon.GetComponentInChildren<TextLabel>() is { } label)
            width += MathF.Min(label.PreferredWidth, LongestText);
        width = MathF.Max(130, width + 64);
        if (side)
            width = MathF.Min(width, RoomBeside(player));
        balloon.RectTransform!.AnchorMin = balloon.RectTransform.AnchorMax = new Vector2(0.5f);
        balloon.RectTransform.SizeDelta = new Vector2(width, Height);
        var offset = OffsetOf(player, side, width, Height);
        if (!side)
            balloon.Find("Tail")!.RectTransform!.AnchoredPosition += new Vector2(TowardsPortrait(offset.X, width), 0);
        shown[player] = (balloon, offset, side);
        Place(player);
        balloon.Transform.LocalScale = new Vector3(0.5f, 0.5f, 1);
        balloon.Transform.TweenScale(Vector3.One, 0.22f).SetEase(Ease.OutBack);
    }

    float RoomBeside(PlayerID player) => Table.Layout.RoomBeside(player) - BesidePortrait;

    bool IsBeside(PlayerID player) =>
        player == PlayerID.Top || (player == PlayerID.Bottom && Table.Layout.IsLandscape && RoomBeside(player) >= LeastRoom);

    static Vector2 OffsetOf(PlayerID player, bool isBeside, float width, float height) => player switch
    {
        _ when isBeside => new Vector2(BesidePortrait + width / 2, 32),
        PlayerID.Right => new Vector2(-MathF.Max(0, width / 2 - 60), 142 + (height - Height) / 2),
        _ => new Vector2(MathF.Max(0, width / 2 - 60), 142 + (height - Height) / 2),
    };

    public void Hush(PlayerID player)
    {
        StopHiding(player);
        said.Remove(player);
        Clear(player);
    }

    void StopHiding(PlayerID player)
    {
        if (hiding.Remove(player, out var routine))
            routine.Stop();
    }

    void Clear(PlayerID player)
    {
        if (shown.Remove(player, out var former))
            Destroy(former.Balloon);
    }

    public void HushAll()
    {
        foreach (var player in shown.Keys.Union(said.Keys).ToArray())
            Hush(player);
    }

    protected override void OnEnable() => Screen.Resized += PlaceAll;

    protected override void OnDisable() => Screen.Resized -= PlaceAll;

    /// <summary>The sign for the player's turn comes and goes under the balloon.</summary>
    protected override void OnLateUpdate()
    {
        if (shown.ContainsKey(PlayerID.Bottom))
            Place(PlayerID.Bottom);
        if (chats.GetValueOrDefault(PlayerID.Bottom) is { IsShowing: true })
            PlaceChat(PlayerID.Bottom);
    }

    System.Collections.IEnumerator HideAfter(PlayerID player, float seconds)
    {
        yield return new WaitForSeconds(seconds);
        hiding.Remove(player);
        Clear(player);
    }

    void PlaceAll()
    {
        foreach (var player in shown.Keys)
            Place(player);
        foreach (var player in chats.Keys)
            PlaceChat(player);
    }

    void Place(PlayerID player)
    {
        var (balloon, offset, isBeside) = shown[player];
        Place(balloon.RectTransform!, player, offset, isBeside);
    }

    void PlaceChat(PlayerID player)
    {
        var side = IsBeside(player);
        var offset = OffsetOf(player, side, EmojiWidth, EmojiHeight);
        chats[player].PointAt(side, TowardsPortrait(offset.X, EmojiWidth));
        Place(chats[player].RectTransform, player, offset, side);
    }

    void Place(RectTransform balloon, PlayerID player, Vector2 offset, bool isBeside)
    {
        if (player == PlayerID.Bottom && !isBeside)
            offset.Y += Table.TurnSignRoom;
        balloon.AnchoredPosition = Table.Layout.Seat(player) + offset;
    }

    /// <summary>A long balloon doesn't lie evenly over its player: its tail points back.</summary>
    static float TowardsPortrait(float offset, float width) => -Math.Clamp(offset, 50 - width / 2, width / 2 - 50);
}
