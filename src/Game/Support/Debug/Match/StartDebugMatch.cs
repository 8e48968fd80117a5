namespace Harbinet.Support;

/// <summary>Starts a match against computers with the four hands that the server names.</summary>
public sealed class StartDebugMatch : Component
{
    /// <summary>How a deal of eight cards goes round the table.</summary>
    static readonly int[] Rounds = [3, 2, 3];

    public void OnButtonClick()
    {
        if (GamaSerinSettingsSelector.CurrentMode is GamaSerinSettingMode.Preview or GamaSerinSettingMode.Dev)
            StaticStartDebugMatch();
    }

    public static void StaticStartDebugMatch() => ServerEventHandler.GetEvent<DebugMatch_GetEventDataInput, DebugMatch_GetEventDataOutput>()
        .Then(static answer => StartMatch(answer.TableShortCode, answer.CardPreset ?? new()))
        .Send(new());

    public static void StartMatch(string table, SerializableMatchPreset cards)
    {
        if (ServiceLocator.GameTableCollection.Get(table) is not { } known || !cards.IsValid)
        {
            Developers.Tell($"There is no table {table}, or a hand hasn't eight cards");
            return;
        }

        ServiceLocator.DebugMatchPreset.preset = DeckOf(cards);
        ServiceLocator.NavigationSystem.NavigateImmediate(WaitingRoomPanelSceneController.SceneName,
            new WaitingRoomSceneContext(false) { GameTable = known, matchType = MatchType.DEBUG });
    }

    /// <summary>The deck from which these hands are dealt.</summary>
    static List<int> DeckOf(SerializableMatchPreset cards)
    {
        var (deck, dealt) = (new List<int>(), 0);
        foreach (var round in Rounds)
        {
            foreach (var hand in (List<int>[])[cards.Bot, cards.Left, cards.Top, cards.Right])
                deck.AddRange(hand.GetRange(dealt, round));
            dealt += round;
        }

        return deck;
    }
}
