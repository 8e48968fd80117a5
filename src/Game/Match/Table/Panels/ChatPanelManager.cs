using System.Numerics;
using Harbinet.Emoji;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using Zivazo.ChatPacks;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>
/// The quick chat: a plate of emoji above the chat button to send from, and what the others send in their balloons. It never
/// gets in the way of the game: a press anywhere else closes it.
/// </summary>
public sealed class ChatPanelManager : TablePanel
{
    const int Slots = 8;
    const int Columns = 4;
    const float SlotSize = 124;
    const float ShownTime = 3;

    CanvasGroup slots = null!;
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
                ToastManager.ShowLocalized(key, ToastType.Info, 3.5f);
            return;
        }

        if (IsOpen)
            return;
        Count(0);
        var emoji = ServiceLocator.MainConfig.emoji.Take(Slots).ToArray();
        var rows = Math.Max(1, (emoji.Length + Columns - 1) / Columns);
        var plate = Open(DarkPlate(Area([.. emoji.Select(Slot)]).With<CanvasGroup>().Out<CanvasGroup>(group => slots = group))
            .Size(Columns * SlotSize + 44, rows * SlotSize + 44).At(Vector2.One, 22, 30, new Vector2(1, 0)).Named("emoji")
            // The plate hangs on the button, whose click it must not become.
            .With<Button>(), Table.ChatButton);
        plate.Transform.LocalScale = new Vector3(0.7f, 0.7f, 1);
        plate.Transform.TweenScale(Vector3.One, 0.2f).SetEase(Ease.OutBack);
        OnUpdate();
    }

    /// <summary>Shows the emoji in the balloon of whoever sent it.</summary>
    public void Receive(PlayerID player, int elementId)
    {
        if (ServiceLocator.MainConfig.emoji.FindById(elementId) is not { } emoji)
            return;
        Balloons.Interject(player, Icon(PictureOf(emoji), 96).With<Popping>(), 84, ShownTime);
        FXController.Instance?.PlaySound(SoundId.messageReceived);
        if (!IsOpen && player != PlayerID.Bottom)
            Count(unread + 1);
    }

    protected override void OnUpdate()
    {
        if (!IsOpen || slots.Interactable == MaySend)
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

    Element Slot(Serialization_EmojiConfig emoji, int index) =>
        RoundButton("dark", PictureOf(emoji), () => Send(emoji), 108)
            .At(new Vector2(0, 1), 22 + SlotSize * (index % Columns + 0.5f), -24 - SlotSize * (index / Columns + 0.5f)).Named($"emoji-{emoji.type}");

    void Send(Serialization_EmojiConfig emoji)
    {
        if (!MaySend)
            return;
        Close();
        if (NewEmojiChatElement.Create(emoji._id) is not { } element)
            return;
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

    static string PictureOf(Serialization_EmojiConfig emoji) => $"icons/{emoji.type}";
}

/// <summary>Makes its object jump a little when it appears.</summary>
public sealed class Popping : Component
{
    protected override void OnStart() => Transform.TweenPunchScale(new Vector3(0.35f, 0.35f, 0), 0.7f, vibrations: 4);
}
