using Harbinet.Economy;
using Harbinet.Home;

namespace Zivazo;

/// <summary>An event's reward on a table's card. That of the race grows when a booster lands on the table.</summary>
public sealed class EventRewardButton : Component
{
    const float TextFrom = 82, TextTo = 24;

    public Button button = null!;
    public Image image = null!;
    public TextLabel quantityText = null!;

    GameEvent<string, long>? boosters;
    string _tableId = "";
    string _currentAmount = "";
    bool _showIncreasedHay;
    DateTime boosterEnd;

    /// <summary>Where the boosters of the race fly.</summary>
    public BoosterAttractor? HayAttractor { get; private set; }

    public static Element Build() => Driven<EventRewardButton>(static it => Area(
        Picture("ui/pill-dark").Fill(),
        Icon("icons/gift", 62).At(new Vector2(0, 0.5f), TextFrom / 2 + 2, 2).Out<Image>(image => it.image = image),
        WhiteText("", 32, align: TextAlignment.CapitalLeft).Fill(TextFrom, 0, TextTo).Out<TextLabel>(text => it.quantityText = text)))
        .Layout(height: 84).Pressable().Do(static built => built.GetComponent<EventRewardButton>()!.button = built.GetComponent<Button>()!);

    public void Initialize(TableSpecialReward reward, GameTable table, ZivazoEventType eventType, GameEvent<string, long> hayBooster)
    {
        Name = $"reward-{eventType}";
        _tableId = table.ShortCode;
        _currentAmount = reward.Amount;
        image.Sprite = reward.Sprite;
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(() => reward.NavigationAction?.Invoke(table));
        ShowAmount(_currentAmount);
        if (eventType != ZivazoEventType.HorseRaceSpecialIngredient)
            return;
        HayAttractor = quantityText.SceneObject.AddComponent<BoosterAttractor>();
        HayAttractor.Initialize(AttractorType.Hay);
        boosters = hayBooster;
        boosters.Subscribe(OnHayBoosterApplied);
    }

    /// <summary>The chooser tells it again to whoever has left a table while the booster landed.</summary>
    /// <param name="increase">In percent. An amount that is no range stays as it is.</param>
    public void OnHayBoosterApplied(string tableId, long increase)
    {
        if (tableId != _tableId)
            return;
        Log.Info($"OnHayBoosterApplied for {tableId}, increase: {increase}, setting _showIncreasedHay = true");
        _showIncreasedHay = true;
        if (_currentAmount.Trim('(', ')').Split('-') is not [var low, var high]
            || !int.TryParse(low, out var least) || !int.TryParse(high, out var most))
            return;
        ShowAmount($"{Increased(least)} - {Increased(most)}");

        int Increased(int amount) => amount + amount * (int)increase / 100;
    }

    /// <summary>
    /// The booster may run out while the chooser is open. To look for it in each frame would cost more than all else there.
    /// </summary>
    protected override void OnUpdate()
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        if (!_showIncreasedHay || now < boosterEnd)
            return;
        boosterEnd = ServiceLocator.RaceManager.GetHayBoosterEndDate();
        if (now < boosterEnd)
            return;
        _showIncreasedHay = false;
        ShowAmount(_currentAmount);
    }

    protected override void OnEnd() => boosters?.Unsubscribe(OnHayBoosterApplied);

    void ShowAmount(string amount)
    {
        quantityText.Text = _showIncreasedHay ? $"<gradient=\"GoldenNameChooseTable\">{amount}</gradient>" : amount;
        SceneObject.Adjust(it => it.Layout(width: TextFrom + MathF.Ceiling(quantityText.PreferredWidth) + TextTo));
    }
}
