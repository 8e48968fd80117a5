using Harbinet.Economy;

namespace Harbinet.Home;

/// <summary>Writes a table on its card: place, material, cost, jackpot and target, or why it is locked.</summary>
public class ChooseTableButtonVisualHandler : Component
{
    public Image background = null!;
    public Image[] corners = [];
    public RectTransform tableHeaderSocket = null!;
    public Color darkenColor = Theme.Dimmed;
    public Image darkenBackground = null!;

    /// <summary>Seen only while the table is locked, and <see cref="playable"/> only while it isn't.</summary>
    public SceneObject[] locked = [], playable = [];

    public TextLabel titleText = null!;
    public TextLabel betText = null!;
    public TextLabel tableScore = null!;
    public TextLabel blockedDescriptionText = null!;
    public TextLabel jackpotText = null!;
    public SceneObject cashBackTag = null!;
    public TextLabel coinsCashBackText = null!;
    public TextLabel tokensCashbackText = null!;

    /// <summary>The colour of what stands out in the texts. Yellow is for dark cards; one of paper sets its own.</summary>
    public string highlight = "#FEF116";

    TableHeader? _tableHeader;
    bool _showDoubleJackpot;
    bool _showIncreasedJackpot;
    long _coinFeverIncrease;

    public BoosterAttractor? CoinAttractor { get; private set; }

    public GameTable CurrentTable { get; private set; } = null!;

    public virtual void Setup(GameTable table)
    {
        CurrentTable = table;
        CoinAttractor = jackpotText.SceneObject.GetOrAdd<BoosterAttractor>();
        CoinAttractor.Initialize(AttractorType.Coins);
        (background.Sprite, titleText.Text) = (Sprites.Get(table.Look().Picture), table.Look().Title);
        tableHeaderSocket.Clear();
        _tableHeader = table.Graphics().TableHeader?.Invoke(tableHeaderSocket).GetComponent<TableHeader>();
        EvaluateState();
        UpdateJackpot();
        ShowCashBack();
    }

    public virtual void EvaluateState()
    {
        if (CurrentTable.HasStateFeature(TableStateFeature.PointLocked))
        {
            blockedDescriptionText.Text = PointLockText();
            SetLocked();
        }
        else if (CurrentTable.HasStateFeature(TableStateFeature.BanLocked))
        {
            blockedDescriptionText.Text = "table_ban_lock_description".GetLocalization();
            SetLocked();
        }
        else
        {
            betText.Text = FormatBet();
            tableScore.Text =
                $"<nobr><size=120%><sprite name=\"icons/flag\"></size> <color={highlight}>{CurrentTable.TargetScore}</color></nobr>";
            SetPlayable();
        }
    }

    public virtual void SetLocked() => ShowState(isLocked: true);

    public void SetPlayable() => ShowState(isLocked: false);

    public void UpdateJackpot() =>
        jackpotText.Text = CurrentTable.GetJackpotText(_showDoubleJackpot, _showIncreasedJackpot, _coinFeverIncrease);

    public string FormatBet()
    {
        var table = CurrentTable;
        if (table.AllCosts.Length == 0)
            return $"<color={highlight}>{"free".GetLocalization()}</color>";
        if (table.HasGameFeature(TableGameFeature.VideoReward))
        {
            var icon = ServiceLocator.ExpressTicketDataModel.HasExpressTicket ? Consts.expressTicketIcon : Consts.videoIcon;
            return $"<color={highlight}>{table.VideoCost}</color> {icon}";
        }

        (string Icon, long Amount)[] usual =
        [
            (Consts.coinSpriteRichText, table.CoinCost), (Consts.tokenSpriteRichText, table.TokenCost),
            (Consts.seasonalCouponSpriteRichText, table.SeasonalCouponCost),
        ];
        var line = string.Concat(
            usual.Where(static cost => cost.Amount > 0).Select(static cost => FormatCurrencyCost(cost.Icon, cost.Amount, 120)));
        var others = string.Concat(table.AllCosts
            .Where(static cost =>
                cost is { amount: > 0, id: not (Consts.CurrencyCoins or Consts.CurrencyTokens or Consts.CurrencySeasonCoupons) })
            .Select(static cost => FormatCurrencyCost(Consts.CurrencyToIconMap.GetValueOrDefault(cost.id, ""), cost.amount, 120)));
        return line + others;
    }

    public static string FormatCurrencyCost(string iconTag, long amount, int size) =>
        $"<nobr>{CoreEngineFormatter.FormatNumber(amount)} <size={size}%>{iconTag}</size></nobr> ";

    public void OnCoinBoosterApplied(string shortCode)
    {
        if (shortCode != CurrentTable.ShortCode)
            return;
        Log.Info($"OnCoinBoosterApplied for {shortCode}, setting _showDoubleJackpot = true");
        _showDoubleJackpot = true;
        UpdateJackpot();
    }

    public void OnCoinFeverApplied(string shortCode, long increase)
    {
        if (shortCode != CurrentTable.ShortCode)
            return;
        Log.Info($"OnCoinFeverApplied for {shortCode}, increase: {increase}, setting _showIncreasedJackpot = true");
        (_showIncreasedJackpot, _coinFeverIncrease) = (true, increase);
        UpdateJackpot();
    }

    /// <summary>The chooser may be open at that moment.</summary>
    public void OnCoinFeverOver()
    {
        (_showIncreasedJackpot, _coinFeverIncrease) = (false, 0);
        UpdateJackpot();
        ShowCashBack();
    }

    void ShowState(bool isLocked)
    {
        foreach (var corner in corners)
            corner.Color = CurrentTable.Graphics().CornerColor * (isLocked ? darkenColor : Color.White);
        darkenBackground.Enabled = isLocked;
        locked.SetActiveIfNot(isLocked);
        playable.SetActiveIfNot(!isLocked);
        _tableHeader?.SetGraphic(CurrentTable.RomanNotation, isLocked);
    }

    /// <summary>The points that are missing from here, or, further up, the whole way from the table before.</summary>
    string PointLockText()
    {
        var before = ServiceLocator.GameTableCollection.GetMaterialTables(ServiceLocator.NowProvider.UtcNow)
            .FindLast(other =>
                other.ChooseTableOrder < CurrentTable.ChooseTableOrder && other.MinUnlockPoints < CurrentTable.MinUnlockPoints);
        if (before is null)
            return "";
        var reached =
            before.HasStateFeature(TableStateFeature.Unlocked) ? ServiceLocator.RuzuraDeze!.TableUnlockPoints : before.MinUnlockPoints;
        return "table_unlock".GetLocalization(CurrentTable.MinUnlockPoints - reached, before.RomanNotation);
    }

    void ShowCashBack()
    {
        var back = CurrentTable.TableCashBack;
        cashBackTag.SetActive(!ServiceLocator.CoinsFeverDataModel.IsEventRunning.CurrentValue && (back.coins > 0 || back.tokens > 0));
        ShowRibbon(coinsCashBackText, back.coins);
        ShowRibbon(tokensCashbackText, back.tokens);

        static void ShowRibbon(TextLabel label, long amount)
        {
            label.Transform.Parent!.SceneObject.SetActive(amount > 0);
            label.Text = "bb_token_cashback_amount".GetLocalization(CoreEngineFormatter.FormatNumber(amount));
        }
    }
}
