using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// Lines of the log that tell what others hold. Anybody can read the log while they play at a live table, so these are written
/// when the deal is over.
/// </summary>
public partial class GameLoop
{
    readonly List<Action> linesAboutHands = [];

    /// <param name="record">The entry in the record of the deal.</param>
    void LogHands(IGameStateChange change, Action record)
    {
        DebugLogFormat($"Game State Changed: <color=#aa5500ff>{change.GetType().Name}</color>");
        linesAboutHands.Add(() =>
        {
            LogChange(change);
            record();
        });
    }

    void TellHands()
    {
        foreach (var write in linesAboutHands)
            write();
        linesAboutHands.Clear();
    }

    /// <summary>Cards that go from the pack into somebody else's hand; the turned-up card is known.</summary>
    bool TellsHands(CardStateChange change) =>
        IsHand(change.toZone) && change.toZone != room.MyIndex && change.fromZone != (int)ZoneId.TurnedUpCardOnTable;
}
