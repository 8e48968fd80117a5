using Harbinet.Players;

namespace Harbinet.Emoji;

/// <summary>
/// The player's emoji: the eight for matches and all others. While an owned one is being placed, the others step back and the
/// eight shake until one of them is chosen. Changes go to the server a while after the last, or when the player leaves.
/// </summary>
public sealed class EmojiPanelController : ProfilePanelController
{
    const float HideScrollValue = -24;
    const float HideScrollSpeed = 0.2f;

    public readonly List<EmojiUI> chosenEmojiList = [];
    public float maxWaitTime = 10;
    public Transform allEmojiPanel = null!;
    public ScrollRect scroll = null!;
    public CanvasGroup otherEmojiArea = null!;
    public Image shade = null!;
    public EmojiMidPanel emojiMidPanel = null!;
    public UseEmojiPopup useEmojiPopup = null!;
    public EmojiOffer offer = null!;
    public TextLabel emojiCountText = null!;
    public SceneObject suggestion = null!, smallCatalogueText = null!;

    List<EmojiUI> allEmojiList = [];
    EmojiUI? selectedEmoji;
    bool isPlacing;

    /// <summary>Seconds since the last swap that the server doesn't know of.</summary>
    double? uploadTimer;

    static EmojiManager Manager => ServiceLocator.EmojiManager;

    internal static string CountText => "settings_emoji_obtained".GetLocalization(Manager.CountOwnedEmoji(), Manager.CountTotalEmoji());

    /// <summary>Fetches the collection and shows it.</summary>
    public void ResetPanel() => Manager.GetEmojiCollection(() =>
    {
        if (this.IsPresent())
            Rebuild();
    });

    public void SelectEmoji(EmojiUI cell)
    {
        if (cell is { Used: true, status: EmojiStatus.SHAKING })
            SwapEmoji(cell);
        else if (cell.Used)
            Play(cell);
        else
            Pick(cell);
    }

    public void EmojiSelected(EmojiUI cell)
    {
        useEmojiPopup.HidePopup();
        SetPlacing(true);
        foreach (var slot in chosenEmojiList)
        {
            slot.ChangeEmojiStatus(EmojiStatus.IDLE);
            slot.PunchEmojiLow();
            slot.ShakeEmoji();
            slot.ChangeEmojiStatus(EmojiStatus.SHAKING);
        }
    }

    public void ActivateMidPanel(EmojiUI cell)
    {
        suggestion.SetActive(false);
        selectedEmoji?.ShowStaticEmoji();
        emojiMidPanel.ActivatePanel(cell);
    }

    public void EmojiDeselected()
    {
        selectedEmoji?.ShowStaticEmoji();
        selectedEmoji = null;
        useEmojiPopup.HidePopup();
        emojiMidPanel.ClosePanel();
        suggestion.SetActive(true);
        if (!isPlacing)
            return;
        SetPlacing(false);
        foreach (var slot in chosenEmojiList)
        {
            slot.LastShakeEmoji();
            slot.ChangeEmojiStatus(EmojiStatus.IDLE);
        }
    }

    /// <summary>The selected emoji and the one in that slot trade places.</summary>
    public void SwapEmoji(EmojiUI slot)
    {
        if (selectedEmoji is not { emoji: { } taking } cell || slot.emoji is not { } leaving)
            return;
        Manager.SwapEmoji(leaving.Id, leaving.position, taking.Id, taking.position);
        slot.ChangeEmoji(taking);
        cell.ChangeEmoji(leaving);
        cell.Name = leaving.Id;
        uploadTimer = 0;
        EmojiDeselected();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OrientationManager.OrientationChangedOneFrameAgo += OnTurned;
        ListenWhileEnabled(scroll.OnValueChanged, OnScrollValueChanged);
        useEmojiPopup.Init(EmojiSelected, ActivateMidPanel);
        emojiMidPanel.Init(EmojiDeselected);
        // What is known shows at once; the server's answer then adds what was won meanwhile.
        Rebuild();
        ResetPanel();
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OnTurned;
        if (uploadTimer is not null)
            Upload();
        base.OnDisable();
    }

    protected override void OnUpdate()
    {
        if ((uploadTimer += Time.DeltaTime) >= maxWaitTime)
            Upload();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            Upload();
    }

    protected override void OnQuit() => Upload();

    void Rebuild()
    {
        EmojiDeselected();
        Manager.CreateEmoji();
        EmojiGrid.FillSlots(chosenEmojiList, Manager.GetActiveEmoji(), SelectEmoji);
        allEmojiList = EmojiGrid.Refill(allEmojiPanel, Manager.GetNotActiveEmoji(), SelectEmoji);
        smallCatalogueText.SetActive(allEmojiList.Count == 0);
        emojiCountText.Text = CountText;
    }

    void Play(EmojiUI slot)
    {
        EmojiDeselected();
        if (slot.status == EmojiStatus.IDLE)
            slot.ChangeEmojiStatus(EmojiStatus.ACTIVE, punch: true);
    }

    void Pick(EmojiUI cell)
    {
        EmojiDeselected();
        if (!cell.Owned)
        {
            offer.Open(cell.emoji!.Id, cell.RectTransform);
            return;
        }

        scroll.StopMovement();
        selectedEmoji = cell;
        useEmojiPopup.ShowPopup(cell);
        cell.HideStaticEmoji();
    }

    void SetPlacing(bool placing)
    {
        isPlacing = placing;
        otherEmojiArea.BlocksRaycasts = !placing;
        Tweens.Kill(otherEmojiArea);
        shade.TweenFade(placing ? 0.72f : 0, HideScrollSpeed).SetTarget(otherEmojiArea);
        otherEmojiArea.RectTransform.TweenAnchorPositionY(placing ? HideScrollValue : 0, HideScrollSpeed).SetTarget(otherEmojiArea);
    }

    void OnTurned(object? sender, OrientationChangedEventArgs change) => EmojiDeselected();

    /// <summary>The balloon doesn't move with the list.</summary>
    void OnScrollValueChanged(Vector2 position)
    {
        if (!isPlacing && selectedEmoji is not null)
            EmojiDeselected();
    }

    void Upload()
    {
        uploadTimer = null;
        // A restart takes the services away before the screens.
        if (Services.CanGet<ISorvelClient>())
            Manager.UpdateEmojiCollection();
    }
}
