using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace Harbinet.Tests.Match;

/// <summary>A match in front of a table without a picture.</summary>
sealed class PlayedMatch : RecordedMatch
{
    public PlayedMatch(
        GameMode mode, int seed, Action<ScriptedTable>? person = null, Action<SerializationGameTimeoutsConfigV2>? times = null,
        int target = 301, MatchType type = MatchType.NORMAL) : base(times)
    {
        Table = new SceneObject("Table").AddComponent<ScriptedTable>();
        Table.Seed(seed);
        person?.Invoke(Table);
        Match = BareMatch.Begin(mode, target, seed, type);
    }

    public ScriptedTable Table { get; }

    public bool IsOver => Table.EndMatchArgs is not null;
}
