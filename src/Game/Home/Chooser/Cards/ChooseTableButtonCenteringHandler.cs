namespace Harbinet.Home;

/// <summary>What a card does on coming to the middle and on leaving it: curtain, chain and sound.</summary>
public sealed class ChooseTableButtonCenteringHandler : Component
{
    public const string IsLocked = "IsLocked";
    public const string IsUnlocked = "IsUnlocked";

    /// <summary>The curtain goes up, comes down a little, or comes down with the chest.</summary>
    public StepSequencePlayer drappoUpController = null!, drappoDownController = null!, drappoDownWithChestController = null!;

    public Animator chainAnimator = null!;
    public ParticleSystem? coinsFeverParticleSystem;
    public string topTextLocalizationKey = "";

    GameTable _currentTable = null!;
    SceneObject _buttonObject = null!;
    Action<string?> _changeTopText = null!;
    bool _showIncreasedJackpot;
    bool isCurtainDown;
    SceneObject? lastCentered;

    bool IsOpen => _currentTable.HasStateFeature(TableStateFeature.Unlocked);

    bool HasJustOpened => ServiceLocator.TableUnlockTracker.WasUnlockedThisSession(_currentTable);

    public void Setup(GameTable table, SceneObject buttonObject, Action<string?> changeTopText)
    {
        (_currentTable, _buttonObject, _changeTopText) = (table, buttonObject, changeTopText);
        chainAnimator.SceneObject.SetActive(!IsOpen || HasJustOpened);
    }

    public void OnObjectCentered(SceneObject card)
    {
        // A list that is laid out anew leaves its card for a frame, and comes back to it.
        var isAnother = card != lastCentered;
        lastCentered = card;
        if (card != _buttonObject)
        {
            OnDragStarted();
            return;
        }

        _changeTopText(topTextLocalizationKey);
        // A list that is measured anew centres the same card again.
        if (isCurtainDown)
            return;
        ShowCurtain();
        PlayCoinsFeverAnimation();
        if (!IsOpen)
        {
            if (isAnother)
                PlayLockChainAnimation();
            return;
        }

        if (isAnother)
            FXController.Instance?.PlaySound(SoundId.tableSelected);
        PlayUnlockChainAnimation();
    }

    public void OnDragStarted()
    {
        HideCurtain();
        StopCoinsFeverAnimation();
    }

    public void OnJackpotIncreased()
    {
        _showIncreasedJackpot = true;
        if (isCurtainDown)
            PlayCoinsFeverAnimation();
    }

    public void ShowCurtain() => MoveCurtain(_currentTable.ShouldShowChest() ? drappoDownWithChestController : drappoDownController);

    public void HideCurtain()
    {
        if (isCurtainDown)
            MoveCurtain(drappoUpController);
    }

    public void PlayCoinsFeverAnimation()
    {
        if (!_showIncreasedJackpot)
            return;
        coinsFeverParticleSystem.SetActiveIfNot(true);
        coinsFeverParticleSystem?.Play();
    }

    public void StopCoinsFeverAnimation()
    {
        coinsFeverParticleSystem?.Stop();
        coinsFeverParticleSystem.SetActiveIfNot(false);
    }

    public void PlayLockChainAnimation() => PlayChain(IsLocked);

    /// <summary>The chain breaks once.</summary>
    public void PlayUnlockChainAnimation()
    {
        if (!HasJustOpened)
        {
            chainAnimator.SceneObject.SetActive(false);
            return;
        }

        PlayChain(IsUnlocked);
        ServiceLocator.TableUnlockTracker.MarkUnlockAnimationShown(_currentTable);
    }

    void PlayChain(string trigger)
    {
        FXController.Instance?.PlaySound(SoundId.chain);
        chainAnimator.Enabled = true;
        chainAnimator.SetTrigger(trigger);
    }

    void MoveCurtain(StepSequencePlayer move)
    {
        drappoUpController.Stop();
        drappoDownController.Stop();
        drappoDownWithChestController.Stop();
        isCurtainDown = move != drappoUpController;
        move.Play();
    }
}
