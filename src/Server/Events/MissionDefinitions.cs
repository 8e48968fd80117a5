using System.Reflection;
using Harbinet.Events;
using Harbinet.Server.Prizes;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Events;

/// <summary>How much a match advances a mission, whichever feature has given it. Which matches count, each feature says itself.</summary>
static class MissionDefinitions
{
    const string Win = "win";
    const string Play = "play";

    static readonly Dictionary<string, FieldInfo> Counters = typeof(CloudOpsMatchResult)
        .GetFields(BindingFlags.Public | BindingFlags.Instance)
        .Where(static field => field.FieldType == typeof(int)).ToDictionary(static field => field.Name);

    /// <summary>What the match adds to the mission. A match that was left adds nothing.</summary>
    public static int GainOf(this MissionNormalConfig mission, CloudOpsMatchResult result) => mission.type switch
    {
        _ when result.result == MatchResult.Unfinished => 0,
        Win => result.result == MatchResult.Won ? 1 : 0,
        Play => 1,
        _ => mission.endMatchValues.Sum(counter => (int)Counters[counter].GetValue(result)!),
    };

    /// <summary>Checks a feature's mission, and tells the games what it asks.</summary>
    /// <param name="file">The catalogue file that holds it, for the fault's message.</param>
    public static void Mission(this Setup setup, string file, string name, MissionNormalConfig mission)
    {
        var isCounted = mission.type is Win or Play ? mission.endMatchValues.Length == 0 : mission.endMatchValues.Length > 0;
        if (mission.target < 1 || !isCounted
            || Array.Find(mission.endMatchValues, static counter => !Counters.ContainsKey(counter)) is not null)
            throw Catalogue.Fault(file, name,
                $"a mission needs a target of 1 or more, and either the type {Win} or {Play} or counters of a match's result under endMatchValues");
        setup.Config("mission", name, mission);
        setup.Check(() =>
        {
            if (mission.vgPrize != "" && !setup.Feature<PrizeBook>().Has(mission.vgPrize))
                throw Catalogue.Fault(file, name, $"there is no prize '{mission.vgPrize}'");
        });
    }
}
