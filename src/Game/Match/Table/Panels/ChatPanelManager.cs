using Harbinet.Emoji;
using Zivazo.ChatPacks;

namespace ZivazoV2;

/// <summary>
/// The quick chat: a plate of emoji above the chat button to send from, and what the others send in their balloons. It never
/// gets in the way of the game: a press anywhere else closes it.
/// </summary>
public sealed class ChatPanelManager : TablePanel
{
    const int Columns = 4;
    const float SlotSize = 140;

    CanvasGroup? slots;
    Action<ChatElement>? send;
    double maySendAt;
    int delay;
    int unread;
    bool isEnabled = true;
    string? disabledMessageKey;

    bool MaySend => Time.RealtimeSinceStartup >= maySendAt;

    public void Setup(Action<ChatElement> send, int delaySeconds)
    {
        this.send = send;
        delay = delaySeconds;
    }

    /// <param name="disabledMessageKey">What to tell a player who tries to chat all the same.</param>
    public void SetEnabled(bool isEnabled, string? disabledMessageKey)
    {
        (this.isEnabled, this.disabledMessageKey) = (isEnabled, disabledMessageKey);
        Table.ChatButton.SceneObject.GetOrAdd<CanvasGroup>().Alpha = isEnabled ? 1 : 0.55f;
        if (!isEnabled)
            Close();
    }

    public void Toggle()
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        if (!isEnabled)
        {
            if (disabledMessageKey is { Length: > 0 } key)
                ToastManager.ShowLocalized(key, ToastType.Info);
            return;
        }

        if (IsOpen)
            return;
        Count(0);
        var emoji = ServiceLocator.EmojiManager.GetActiveEmojiId().ToArray();
        var rows = Math.Max(1, (emoji.Length + Columns - 1) / Columns);
        var plate = Open(DarkPlate(Area([.. emoji.Select(Slot)]).With<CanvasGroup>().Out<CanvasGroup>(group => slots = group), MuteButton())
            .Size(Columns * SlotSize + 44, rows * SlotSize + 44)
            .At(Vector2.One, 22, Table.Layout.EmojiLift, new Vector2(1, 0)).Named("emoji")
            // The plate hangs on the button, whose click it must not become.
            .With<Button>(static ground => ground.IsGround = true).Shaped(Place), Table.ChatButton);
        var scale = plate.Transform.LocalScale.X;
        plate.Transform.LocalScale = new Vector3(0.7f * scale, 0.7f * scale, 1);
        plate.Transform.TweenScale(scale, 0.2f).SetEase(Ease.OutBack);
        OnUpdate();
    }

    /// <summary>Shows the emoji in the balloon of whoever sent it.</summary>
    public void Receive(PlayerID player, int elementId)
    {
        if (ServiceLocator.EmojiManager.GetAnimatedEmojiTemplate(elementId) is null)
            return;
        Balloons.Display(player, elementId);
        FXController.Instance?.PlaySoundSparingly(SoundId.messageReceived);
        if (!IsOpen && player != PlayerID.Bottom)
            Count(unread + 1);
    }

    protected override void OnUpdate()
    {
        if (!IsOpen || slots is null || slots.Interactable == MaySend)
            return;
        slots.Interactable = MaySend;
        slots.Alpha = MaySend ? 1 : 0.45f;
    }

    protected override void OnEnable() => EventSystem.PointerPressed += CloseWhenBeside;

    protected override void OnDisable()
    {
        EventSystem.PointerPressed -= CloseWhenBeside;
        Close();
    }

    /// <summary>Across, it has to fit between the hand and the player on the right.</summary>
    void Place(RectTransform plate, bool isWide)
    {
        Tweens.Kill(plate);
        plate.AnchoredPosition = plate.AnchoredPosition with { Y = Table.Layout.EmojiLift };
        plate.LocalScale = new Vector3(isWide ? 0.76f : 1);
    }

    /// <summary>For everybody at once. A single player is muted in their profile.</summary>
    Element MuteButton() => RoundButton(MuteSetting.IsMute ? "coral" : "cream", MuteSetting.IsMute ? "glyphs/mute" : "glyphs/sound", () =>
    {
        MuteSetting.IsMute = !MuteSetting.IsMute;
        ToastManager.ShowLocalized(MuteSetting.IsMute ? "game_chat_muted" : "game_chat_unmuted", ToastType.Info);
        Close();
    }, 84).At(new Vector2(0, 1), 2, 2).Named("mute");

    Element Slot(string emojiId, int index) => EmojiUIGameChat.Build().Size(SlotSize - 12, SlotSize - 12).Named($"emoji-{emojiId}")
        .At(new Vector2(0, 1), 22 + SlotSize * (index % Columns + 0.5f), -22 - SlotSize * (index / Columns + 0.5f))
        .Out<EmojiUIGameChat>(slot =>
        {
            slot.Fill(ServiceLocator.EmojiManager.GetStaticEmojiTemplate(emojiId), emojiId, Send, Close);
            slot.PopUp();
        });

    void Send(ChatElement element)
    {
        maySendAt = Time.RealtimeSinceStartup + delay;
        send?.Invoke(element);
    }

    void CloseWhenBeside(PointerEvent e)
    {
        if (e.CurrentTarget?.Transform.IsChildOf(Table.ChatButton) != true)
            Close();
    }

    void Count(int messages)
    {
        unread = messages;
        Table.ChatCount.Text = messages > 9 ? "9+" : messages.ToString();
        Table.ChatCount.Transform.Parent!.SceneObject.SetActive(messages > 0);
    }
}
