using Harbinet.Economy;
using Harbinet.MiniGames;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Store.OfferTool.Display;
using R3;
using Extraction =
    (Harbinet.LuckyWheel.LuckyWheelSlice Won, Harbinet.LuckyWheel.LuckyWheelSlice Upgraded, Harbinet.LuckyWheel.LuckyWheelSlice[] Wheel);

namespace Harbinet.LuckyWheel;

/// <summary>The offer of the lucky wheel: sells spins, has the server draw them, and plays them one after the other.</summary>
public sealed class LuckyWheelOfferDisplayer : BaseOfferContainerDisplayer
{
    public LuckyWheelLightsController innerLight = null!, outerLights = null!;
    public LuckyWheelSlicesController slicesController = null!;
    public LuckyWheelRotatingContentController rotatingContent = null!;
    public LuckyWheelCounterController counterController = null!;
    public LuckyWheelRedeemContainerController redeemContainerController = null!;
    public Transform freeSpinPurchasableContainer = null!, spinPurchasableContainer = null!;

    public StepSequencePlayer freePurchasableTurnOnAnimation = null!, freePurchasableTurnOffAnimation = null!,
        paidPurchasableTurnOnAnimation = null!, paidPurchasableTurnOffAnimation = null!;

    public Element fireworkParticles = Area(
    [
        .. new Vector2[] { new(-330, 240), new(330, 280), new(-380, -140), new(390, -100), new(-40, 420), new(60, -330) }
            .Select(static place => Point().At(new Vector2(0.5f), place.X, place.Y).With<Firework>()),
    ]);
    public CanvasGroup[] objectToDisable = [];
    public SceneObject backBlocker = null!;

    /// <summary>Spins that were bought and couldn't be drawn.</summary>
    public SceneObject spinAgain = null!;

    Firework[]? _fireworkParticles;
    readonly List<RewardAmount[]> _unclaimedRewards = [];
    PurchasableInstance[] _purchasables = [];
    readonly List<OfferButton> _offerButtons = [];
    IDisposable? drawing;
    bool isSpinning;

    static LuckyWheelDataModel Model => ServiceLocator.LuckyWheelDataModel;

    static CurrencyGainedAnimationsController CgaController => ServiceLocator.CgaController;

    static long Spins => Balances.Of(Consts.CurrencyLuckyWheelSpin);

    OfferContainer Offer => containerEmitter ??= GetComponentInParent<OfferContainer>(includeInactive: true)!;

    public void CheckMissingSpin()
    {
        if (isSpinning || SourceOfSpins(_purchasables) is not { } source)
            return;
        ToastManager.ShowLocalized("purchase_recover_success", ToastType.Info);
        LuckyWheelDataModel.Diagnose($"Recovering unclaimed spin obtained from {source.id}");
        // One that the last wheel has left doesn't use up the free spin of this one.
        StartLuckyWheelRedeem(source, source.IsFree() && !source.IsAvailable());
    }

    /// <summary>
    /// With what the player must have got the spins that were never drawn; nothing when there are none, or when that can't be told.
    /// </summary>
    public static PurchasableInstance? SourceOfSpins(PurchasableInstance[] purchasables)
    {
        if (Spins is not (> 0 and var spins))
            return null;
        var candidates = Array.FindAll(purchasables, purchasable => SpinsOf(purchasable) == spins);
        if (candidates.Length == 1)
            return candidates[0];
        var paid = Array.Find(candidates, static candidate => !candidate.IsFree());
        return paid is not null && paid.remaining < paid.limit ? paid : Array.Find(candidates, static candidate => candidate.IsFree());
    }

    public void StartLuckyWheelRedeem(PurchasableInstance? purchasable, bool isFreeSpin)
    {
        // The news of a purchase and its spins left over mean the same ones.
        if (!isSpinning)
            Redeem(purchasable, isFreeSpin).Forget();
    }

    public Task SwapPurchasableButtons()
    {
        freePurchasableTurnOffAnimation.Play();
        return Tweens.Call(freePurchasableTurnOffAnimation.Duration, paidPurchasableTurnOnAnimation.Play).SetTarget(this).ToTask();
    }

    public void SetCanvasGroupInteractable(bool interactable)
    {
        foreach (var group in objectToDisable)
            group.Interactable = interactable;
        backBlocker.SetActive(!interactable);
    }

    protected override void OnEnable()
    {
        // Asked for before spins that were left over are drawn: they must find the wheel as it was.
        drawing = Offer.ObserveContainer().Take(1)
            .SelectMany(static container =>
            {
                Model.LastNavigatedContainerId = container;
                return Model.LuckyWheelData(container);
            })
            .Subscribe(slicesController.SetupGraphics,
                static error => ToastManager.ShowLocalized("RequestError", ToastType.Error), static _ => { });
        base.OnEnable();
        if (!isSpinning)
            outerLights.DoLightCarousel(clockwise: true, 1);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        drawing?.Dispose();
        Tweens.Kill(this);
        if (isSpinning && !World.IsQuitting)
        {
            CgaController.ClearQueue();
            CgaController.Wait = false;
            WheelFlights.Hand(_unclaimedRewards.SelectMany(static spin => spin));
        }

        isSpinning = false;
        _unclaimedRewards.Clear();
        if (Offer.ContainerId is { } container)
            Model.InvalidateData(container, forceInvalidation: true);
        foreach (var button in _offerButtons)
            button.OnPurchaseSuccess -= OnPurchaseSuccess;
    }

    protected override void OnContainerUpdated(ContainerInstance container)
    {
        _purchasables = container.Purchasables;
        _offerButtons.Clear();
        freeSpinPurchasableContainer.Clear();
        spinPurchasableContainer.Clear();
        var free = Array.Find(_purchasables, static purchasable => purchasable.IsFree());
        PurchasableInstance[] paid = [.. _purchasables.Where(static purchasable => !purchasable.IsFree()).OrderBy(SpinsOf)];
        LuckyWheelDataModel.Diagnose($"WHEEL PURCHASABLES: {string.Join("\n", _purchasables.Select(Describe))}");
        LuckyWheelDataModel.Diagnose($"FREE PURCHASABLE {(free is null ? "id:  remaining: " : Describe(free))}");
        LuckyWheelDataModel.Diagnose($"PAID PURCHASABLES {string.Join("\n", paid.Select(Describe))}");

        var look = ServiceLocator.LuckyWheelAssetBundle;
        foreach (var (template, purchasable) in look.SpinPurchaseButtonTemplates.Zip(paid))
            Sell(container, purchasable, template.Build(spinPurchasableContainer));
        if (free is not null)
            Sell(container, free, look.FreeSpinPurchaseButtonTemplate.Build(freeSpinPurchasableContainer));
        (free?.IsAvailable() == true ? freePurchasableTurnOnAnimation : paidPurchasableTurnOnAnimation).Play();
        CheckMissingSpin();
    }

    void Sell(ContainerInstance container, PurchasableInstance purchasable, SceneObject built)
    {
        var button = built.GetComponent<OfferButton>()!;
        button.order = Array.IndexOf(_purchasables, purchasable);
        button.SetContainerData(container, purchasable, FromPositionType.Home);
        _offerButtons.Add(button);
        button.OnPurchaseSuccess += OnPurchaseSuccess;
    }

    void OnPurchaseSuccess(TransactionResult result) => StartLuckyWheelRedeem(
        Array.Find(_purchasables, purchasable => purchasable.Costs.ArrayEquals(result.costs)), result.costs.FirstOrDefault().IsFree());

    async Task Redeem(PurchasableInstance? purchasable, bool isFreeSpin)
    {
        var container = Offer.Container!;
        isSpinning = Offer.IsBusy = true;
        CgaController.Wait = true;
        SetCanvasGroupInteractable(false);
        spinAgain.SetActive(false);
        try
        {
            var spins = await Model.GetExtractionData(container, purchasable);
            if (!isSpinning)
            {
                // The offer was left meanwhile, and the counters have been let go.
                return;
            }

            _unclaimedRewards.AddRange(spins.Select(static spin => spin.Won.Rewards));
            redeemContainerController.Unclaimed = _unclaimedRewards;
            Log.Info(
                $"[LUCKYWHEEL] result: {string.Join("; ", spins.Select(static (spin, order) => new LuckyWheelReward(order, spin.Won)))}");
            if (spins.Length > 1)
                counterController.ShowText().Forget();
            // Spins that were left over begin while the popup still opens, and what turns is a picture of the wheel as it stands.
            await Frames.Until(static () => ServiceLocator.NavigationSystem.IsUserNavigationOpen, this);
            for (var i = 0; i < spins.Length && isSpinning; i++)
                await Spin(spins[i], i + 1, isLast: i == spins.Length - 1);
            if (isSpinning)
                await End(container, isFreeSpin);
        }
        catch (Exception error) when (isSpinning)
        {
            Log.Warning($"[LUCKYWHEEL] The spins wait: {error.Message}");
            Release();
            if (Spins > 0)
                spinAgain.SetActive(true);
            else
                Model.InvalidateData(container.id, forceInvalidation: true);
            ToastManager.ShowLocalized("wheel_spin_waits", ToastType.Error);
        }
    }

    async Task Spin(Extraction spin, int number, bool isLast)
    {
        var isJackpot = spin.Won.LayerType == LuckyWheelLayerType.Jackpot;
        counterController.SetCounterText(number).Forget();
        Log.Info($"[LUCKYWHEEL] Spinning to {spin.Won.SliceIndex}");
        var target = slicesController.GetControllerFromData(spin.Won) ?? slicesController.slices[spin.Won.SliceIndex];
        var turn = rotatingContent.RotateWheel(target);
        innerLight.DoLightCarousel(clockwise: true, 5);
        outerLights.DoLightCarousel(clockwise: false, 5);
        slicesController.StartSlicesAnimation();
        await turn;
        if (!isSpinning)
            return;
        Log.Info($"[LUCKYWHEEL] Redeem {string.Join(",", spin.Won.Rewards.Select(static reward => $"{reward.id} : {reward.amount}"))}");
        slicesController.StopSlicesAnimation();
        innerLight.DoTurnOnAll(5, 0);
        outerLights.DoTurnOnAll(5, 0.2f);
        if (isJackpot)
            Celebrate(SoundId.luckyWheelJackpot);
        await Task.WhenAll(target.SlicesObtained(), redeemContainerController.RedeemWheelSliceRewards(spin.Won.Rewards));
        _unclaimedRewards.Remove(spin.Won.Rewards);
        if (!isSpinning)
            return;
        if (!isJackpot)
        {
            Log.Info($"[LUCKYWHEEL] Upgrading slice {spin.Won} into {spin.Upgraded}");
            await Frames.Delay(0.1, this);
            await target.SlicesUpgraded(spin.Upgraded);
        }
        else if (!isLast)
        {
            slicesController.SetupGraphics(spin.Wheel);
        }

        target.SlicesReset().Forget();
        await Frames.Delay(0.25, this);
    }

    async Task End(ContainerInstance container, bool isFreeSpin)
    {
        counterController.HideText().Forget();
        Model.InvalidateData(container.id, forceInvalidation: isFreeSpin);
        if (isFreeSpin)
        {
            Celebrate(SoundId.luckyWheelFreeUpgrade);
            await (spinPurchasableContainer.ChildCount > 0 ? SwapPurchasableButtons() : Frames.Delay(1.5, this));
        }

        if (isSpinning)
            Release();
    }

    void Release()
    {
        isSpinning = false;
        _unclaimedRewards.Clear();
        SetCanvasGroupInteractable(true);
        CgaController.ClearQueue();
        CgaController.Wait = false;
        // Last, since an offer that is sold out ends with it.
        Offer.IsBusy = false;
    }

    void Celebrate(SoundId sound)
    {
        _fireworkParticles ??= [.. fireworkParticles(redeemContainerController.Transform).GetComponentsInChildren<Firework>()];
        FXController.Instance?.PlayMelody(sound);
        Firework.Celebrate(_fireworkParticles, _fireworkParticles.Length);
    }

    static long SpinsOf(PurchasableInstance purchasable) => purchasable.Rewards.GetAmount(Consts.CurrencyLuckyWheelSpin);

    static string Describe(PurchasableInstance purchasable) => $"id: {purchasable.id} remaining: {purchasable.remaining}";
}
