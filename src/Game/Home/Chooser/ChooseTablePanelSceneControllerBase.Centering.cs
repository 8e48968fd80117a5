namespace Harbinet.Home;

// Which table stands in the middle when the list appears.
public abstract partial class ChooseTablePanelSceneControllerBase
{
    /// <summary>The first rule that names a card wins; -1 for an empty list.</summary>
    public virtual int FindTableIndexToCenter()
    {
        var cards = _chooseTableButtons;
        var timeouts = ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(_mode);
        var (byCoins, byTokens) = (timeouts?.CenterOnTablePlayableTimesByCoins ?? 1, timeouts?.CenterOnTablePlayableTimesByTokens ?? 1);
        var playable = cards.FindAll(IsTablePlayable);
        var chosen = TakeAskedFor()
            ?? ServiceLocator.TableCentering.GetTablesToCenterForMode(_mode)?.Select(Find).FirstOrDefault(static card => card is not null)
            ?? playable.Where(card => IsTablePlayableTimes(card, byCoins, byTokens)).MaxBy(static card => card.Table.ChooseTableOrder)
            ?? playable.MinBy(static card => card.Table.ChooseTableOrder)
            ?? cards.Find(static card => card.Table.HasStateFeature(TableStateFeature.Unlocked))
            ?? cards.FirstOrDefault();
        return chosen is null ? -1 : cards.IndexOf(chosen);
    }

    public static bool IsTablePlayable(ChooseTableButtonController button) => IsTablePlayableTimes(button, 1, 1);

    public static bool IsTablePlayableTimes(ChooseTableButtonController button, float timesByCoins, float timesByTokens) =>
        button.Table is { DivisionMaterial: not DivisionMaterial.MonthlyPass } table
        && ServiceLocator.RuzuraDeze is { } user
        && table.CoinCost * timesByCoins <= user.Coins
        && table.TokenCost * timesByTokens <= user.Tokens
        && table.HasStateFeature(TableStateFeature.Unlocked);

    /// <summary>A context serves once.</summary>
    ChooseTableButtonController? TakeAskedFor()
    {
        if (_baseContext is not ChooseTableSceneContext asked)
            return null;
        _baseContext = null;
        return Find(asked.centeredTableId);
    }

    ChooseTableButtonController? Find(string shortCode) => _chooseTableButtons.ElementAtOrDefault(IndexOf(shortCode));

    int IndexOf(string shortCode) => _chooseTableButtons.FindIndex(card => card.Table.ShortCode == shortCode);
}
