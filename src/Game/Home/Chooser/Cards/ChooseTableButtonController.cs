using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.MiniGames;
using R3;

namespace Zivazo;

/// <summary>One table's card in the chooser. Its three handlers, each of which may be missing, do the showing.</summary>
public class ChooseTableButtonController : Component
{
    public Button? tableButton;
    public ChooseTableButtonVisualHandler? visualHandler;
    public ChooseTableButtonCenteringHandler? centeringHandler;
    public ChooseTableButtonChestHandler? chestHandler;
    public RectTransform? eventRewardsContainer;

    /// <summary>The icon that leads to the table's ingredients.</summary>
    public Element? ingredientRewardButtonTemplate;

    public bool _doesTableContributeToPlinko;

    readonly List<BoosterAttractor> _attractors = [];
    Action<ChooseTableButtonController, bool, string>? _onButtonClicked;
    ChooseTableButtonEvents? channels;
    IDisposable? fever;

    /// <summary>None before the card is filled.</summary>
    public GameTable? CurrentTable { get; set; }

    /// <summary>The table of a card that is known to be filled.</summary>
    public GameTable Table => CurrentTable ?? throw new InvalidOperationException($"The card '{Name}' has no table yet.");

    public Button? TableButton => tableButton;

    /// <summary>Where boosters land on this card.</summary>
    public IReadOnlyList<BoosterAttractor> Attractors => _attractors;

    public virtual void Fill(
        GameTable table, IEnumerable<(TableSpecialReward Reward, ZivazoEventType Type)> eventRewards,
        ChooseTableButtonEvents events, ChooseTableButtonActions actions)
    {
        (CurrentTable, _onButtonClicked, channels) = (table, actions.OnButtonClicked, events);
        Listen();
        _attractors.Clear();
        visualHandler?.Setup(table);
        if (visualHandler?.CoinAttractor is { } jackpot)
            _attractors.Add(jackpot);
        centeringHandler?.Setup(table, SceneObject, actions.ChangeTopText);
        if (table.ShouldShowChest())
            chestHandler?.Setup(table);
        eventRewards = [.. eventRewards];
        _doesTableContributeToPlinko = eventRewards.Any(static reward => reward.Type == ZivazoEventType.NewPlinko);
        if (eventRewardsContainer is not null)
            ShowEventRewards(eventRewardsContainer, eventRewards);
    }

    public virtual void OnButtonClicked() => _onButtonClicked?.Invoke(this, _doesTableContributeToPlinko, "");

    public virtual void OnButtonLockedClicked() { }

    public virtual void ShowIngredients() => Explain(IngredientsByDivisionSceneController.SceneName);

    public void ShowPlinkoEnergyPoints() => Explain(NewPlinkoEnergyPopupViewController.SceneName);

    protected override void OnEnable()
    {
        Listen();
        fever = ServiceLocator.CoinsFeverDataModel.IsEventRunning.Where(isRunning => !isRunning && CurrentTable is not null)
            .Subscribe(_ => visualHandler?.OnCoinFeverOver());
    }

    protected override void OnDisable()
    {
        StopListening();
        fever?.Dispose();
    }

    void Listen()
    {
        StopListening();
        channels?.ChooseTableCenteredEvent.Subscribe(OnObjectCentered);
        channels?.ChooseTableBeginDragEvent.Subscribe(OnDragStarted);
        channels?.CoinBoosterAppliedEvent.Subscribe(OnCoinBoosterApplied);
        channels?.CoinFeverAppliedEvent.Subscribe(OnCoinFeverApplied);
    }

    void StopListening()
    {
        channels?.ChooseTableCenteredEvent.Unsubscribe(OnObjectCentered);
        channels?.ChooseTableBeginDragEvent.Unsubscribe(OnDragStarted);
        channels?.CoinBoosterAppliedEvent.Unsubscribe(OnCoinBoosterApplied);
        channels?.CoinFeverAppliedEvent.Unsubscribe(OnCoinFeverApplied);
    }

    void OnObjectCentered(SceneObject card) => centeringHandler?.OnObjectCentered(card);

    void OnDragStarted() => centeringHandler?.OnDragStarted();

    void OnCoinBoosterApplied(string shortCode) => visualHandler?.OnCoinBoosterApplied(shortCode);

    void OnCoinFeverApplied(string shortCode, long increase)
    {
        visualHandler?.OnCoinFeverApplied(shortCode, increase);
        if (shortCode == CurrentTable?.ShortCode)
            centeringHandler?.OnJackpotIncreased();
    }

    void ShowEventRewards(RectTransform row, IEnumerable<(TableSpecialReward Reward, ZivazoEventType Type)> rewards)
    {
        row.Clear();
        ingredientRewardButtonTemplate?.Pressable(ShowIngredients)(row);
        foreach (var (reward, type) in rewards)
        {
            var icon = EventRewardButton.Build()(row).GetComponent<EventRewardButton>()!;
            icon.Initialize(type == ZivazoEventType.NewPlinko ? reward with { NavigationAction = _ => ShowPlinkoEnergyPoints() } : reward,
                Table, type, channels!.HayBoosterAppliedEvent);
            if (type == ZivazoEventType.HorseRaceSpecialIngredient && icon.HayAttractor is { } hay)
                _attractors.Add(hay);
        }
    }

    void Explain(string popup) =>
        ServiceLocator.NavigationSystem.EnqueueNavigation(popup, new GameTableCombinationDataContext { Table = CurrentTable });
}
