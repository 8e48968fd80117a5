using System.Collections;
using Harbinet.Players;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Emoji;

/// <summary>The older page of a profile with all emoji on it: the eight for matches above the others, to swap, look at and buy.</summary>
public sealed class EmojiTabController : BaseProfileTab
{
    const double OfferPopTime = 0.15;
    const float AboveCell = 120;

    public readonly List<EmojiUI> chosenEmojiList = [];
    public EmojiMidPanel emojiMidPanel = null!;
    public Transform allEmojiPanel = null!;
    public SceneObject bottomEmojiPanel = null!, emojiCollectionSuggestion = null!;
    public TextLabel emojiCountText = null!;
    public UseEmojiPopup useEmojiPopup = null!;
    public ScrollRect scroll = null!;
    public float hideScrollValue, hideScrollSpeed = 0.2f, purchaseButtonHideTimer = 60;

    /// <summary>Builds the button that sells an emoji.</summary>
    public Element storeButton = null!;

    bool sendUpdateCollection;
    List<EmojiUI> allEmojiList = [];
    EmojiUI? selectedEmoji;
    PurchaseButtonV2? _storeButtonInstance;
    Routine? purchaseTimerRoutine;

    static EmojiManager Manager => ServiceLocator.EmojiManager;

    public void ResetPanel() => StartRoutine(WaitForEmojiAvailable());

    public void SelectEmoji(EmojiUI cell)
    {
        if (cell is { Used: true, status: EmojiStatus.IDLE })
        {
            CloseEmojiPurchaseButton();
            cell.ChangeEmojiStatus(EmojiStatus.ACTIVE, punch: true);
        }
        else if (cell is { Used: true, status: EmojiStatus.SHAKING })
        {
            CloseEmojiPurchaseButton();
            SwapEmoji(cell);
        }
        else if (cell is { Used: false, Owned: true })
        {
            CloseEmojiPurchaseButton();
            EmojiDeselected();
            selectedEmoji = cell;
            useEmojiPopup.ShowPopup(cell);
            cell.HideStaticEmoji();
        }
        else if (!cell.Owned)
        {
            EmojiDeselected();
            InitEmojiPurchaseButton(cell.emoji!.Id, cell.RectTransform);
        }
    }

    /// <summary>The player wants to use it: the eight shake until one of them gives way.</summary>
    public void EmojiSelected(EmojiUI cell)
    {
        scroll.Content!.TweenAnchorPositionY(hideScrollValue, hideScrollSpeed).OnComplete(ShakeOwnedEmoji);
        useEmojiPopup.HidePopup();
    }

    public void ShakeOwnedEmoji()
    {
        foreach (var slot in chosenEmojiList)
        {
            slot.PunchEmojiLow();
            slot.ShakeEmoji();
            slot.ChangeEmojiStatus(EmojiStatus.SHAKING);
        }
    }

    public void StopShakingEmoji()
    {
        foreach (var slot in chosenEmojiList)
        {
            slot.LastShakeEmoji();
            slot.ChangeEmojiStatus(EmojiStatus.IDLE);
        }
    }

    public void SwapEmoji(EmojiUI emojiToRemove)
    {
        if (selectedEmoji is not { emoji: { } taking } cell || emojiToRemove.emoji is not { } leaving)
            return;
        Manager.SwapEmoji(leaving.Id, leaving.position, taking.Id, taking.position);
        emojiToRemove.ChangeEmoji(taking);
        cell.ChangeEmoji(leaving);
        ResetSendUpdateTimer();
        EmojiDeselected();
    }

    public void ActivateMidPanel(EmojiUI cell)
    {
        emojiCollectionSuggestion.SetActive(false);
        selectedEmoji?.ShowStaticEmoji();
        emojiMidPanel.ActivatePanel(cell);
        ChangeAllEmojiStatus(EmojiStatus.DISABLED);
        ChangeChosenEmojiStatus(EmojiStatus.IDLE);
    }

    public void CloseMidPanel() => EmojiDeselected();

    public void EmojiDeselected()
    {
        emojiCollectionSuggestion.SetActive(true);
        selectedEmoji?.ShowStaticEmoji();
        selectedEmoji = null;
        StopShakingEmoji();
        emojiMidPanel.ClosePanel();
        ResetEmojiPanel();
        ResetEmojiStatus();
    }

    public void InitEmojiPurchaseButton(string emojiId, RectTransform buttonTransform)
    {
        _storeButtonInstance ??= storeButton(allEmojiPanel).GetComponentInChildren<PurchaseButtonV2>(includeInactive: true)!;
        _storeButtonInstance.SceneObject.SetActive(false);
        if (Array.Find(Manager.EmojiConfigs, config => config.Id == emojiId) is not { } emoji)
            return;
        if (!emoji.isPurchasable)
        {
            ToastManager.ShowLocalized("emoji_not_purchasable_yet", ToastType.Key);
            return;
        }

        var button = _storeButtonInstance.RectTransform;
        button.SceneObject.SetActive(true);
        _storeButtonInstance.PurchasableId = emoji.purchasable;
        _storeButtonInstance.OnPurchaseSuccess -= OnPurchaseSuccess;
        _storeButtonInstance.OnPurchaseSuccess += OnPurchaseSuccess;
        button.SetParent(buttonTransform, worldPositionStays: false);
        (button.AnchoredPosition, button.LocalScale) = (new(0, AboveCell), Vector3.Zero);
        button.TweenScale(1, OfferPopTime).SetEase(Ease.OutBack);
        purchaseTimerRoutine?.Stop();
        purchaseTimerRoutine = StartRoutine(PurchaseButtonTimer());
    }

    public void CloseEmojiPurchaseButton(Action? onComplete = null)
    {
        _storeButtonInstance?.SceneObject.SetActive(false);
        onComplete?.Invoke();
        purchaseTimerRoutine?.Stop();
        purchaseTimerRoutine = null;
    }

    public void OnBackgroundClick() => CloseEmojiPurchaseButton();

    public void ResetSendUpdateTimer() => sendUpdateCollection = true;

    public void CallUpdateCollection()
    {
        sendUpdateCollection = false;
        // A restart takes the services away before the screens.
        if (Services.CanGet<ISorvelClient>())
            Manager.UpdateEmojiCollection();
    }

    /// <summary>What the manager has of the player's emoji.</summary>
    public void ShowCollection()
    {
        if (!this.IsPresent())
            return;
        CheckIfEmojiInstantiated();
        ResetEmojiStatus();
        ResetEmojiPanel();
        UpdateEmojiCount();
    }

    public void UpdateEmojiCount() => emojiCountText.Text = EmojiPanelController.CountText;

    public void ChangeAllEmojiStatus(EmojiStatus status) => allEmojiList.ForEach(cell => cell.ChangeEmojiStatus(status));

    public void ChangeChosenEmojiStatus(EmojiStatus status) => chosenEmojiList.ForEach(cell => cell.ChangeEmojiStatus(status));

    public void ResetEmojiStatus() => ChangeAllEmojiStatus(EmojiStatus.IDLE);

    public void ResetEmojiPanel()
    {
        useEmojiPopup.HidePopup();
        useEmojiPopup.Init(EmojiSelected, ActivateMidPanel);
        emojiMidPanel.Init(CloseMidPanel);
        emojiMidPanel.ClosePanel();
    }

    protected override void SetupTabGraphics() => ResetPanel();

    protected override void OnEnable()
    {
        OrientationManager.OrientationChangedOneFrameAgo += OnTurned;
        base.OnEnable();
        CloseEmojiPurchaseButton();
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OnTurned;
        CloseEmojiPurchaseButton();
        if (sendUpdateCollection)
            CallUpdateCollection();
        ResetGraphics();
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            CallUpdateCollection();
    }

    protected override void OnQuit() => CallUpdateCollection();

    void OnTurned(object? sender, OrientationChangedEventArgs change) => EmojiDeselected();

    void OnPurchaseSuccess(TransactionResult result)
    {
        CloseEmojiPurchaseButton();
        // It hangs on a cell that is about to go.
        _storeButtonInstance!.Transform.SetParent(Transform, worldPositionStays: false);
        allEmojiPanel.Clear();
        allEmojiList.Clear();
        ResetPanel();
    }

    IEnumerator WaitForEmojiAvailable()
    {
        yield return new WaitUntil(static () => Manager.EmojiCollection is not null);
        Manager.GetEmojiCollection(Manager.CreateEmoji, finallyCallback: ShowCollection);
    }

    void CheckIfEmojiInstantiated()
    {
        EmojiGrid.FillSlots(chosenEmojiList, Manager.GetActiveEmoji(), SelectEmoji);
        var hasMore = Manager.CountTotalEmoji() > EmojiCollection.Slots;
        bottomEmojiPanel.SetActive(hasMore);
        if (hasMore && allEmojiList.Count < Manager.CountNotActiveEmoji())
            allEmojiList = EmojiGrid.Refill(allEmojiPanel, Manager.GetNotActiveEmoji(), SelectEmoji);
    }

    IEnumerator PurchaseButtonTimer()
    {
        yield return new WaitForSeconds(purchaseButtonHideTimer);
        purchaseTimerRoutine = null;
        CloseEmojiPurchaseButton();
    }
}
