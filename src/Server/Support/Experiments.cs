using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>The experiments under way, each with the group of all players who haven't been put into another.</summary>
public sealed class Experiments : Feature
{
    const int LongestGroup = 32;

    Dictionary<string, string> usual = [];

    /// <summary>Nothing for an experiment that has left the catalogue.</summary>
    public string GroupOf(Caller player, string experiment) =>
        player.Record<ExperimentGroups>().groups.GetValueOrDefault(experiment) ?? usual.GetValueOrDefault(experiment, "");

    protected internal override void SetUp(Setup setup)
    {
        usual = Server.Catalogue.Read<Dictionary<string, string>>("experiments");
        setup.OpenAppPart(
            "abTests", player => usual.Keys.Select(name => new { definition = name, variant = GroupOf(player, name) }).ToArray());
    }

    [Call("Debug_SetExperimentGroup", DevelopersOnly = true)]
    void SetGroup(Caller developer, ExperimentRequest request)
    {
        if (!usual.ContainsKey(request.experimentName) || request.groupName is not { Length: > 0 and <= LongestGroup }
            || request.groupName.Any(char.IsControl))
            throw new Refusal("unknownExperiment", "There is no such experiment, or the group's name is empty or long.");
        developer.Record<ExperimentGroups>().groups[request.experimentName] = request.groupName;
        developer.NoteAdmin($"Debug_SetExperimentGroup {request.experimentName} {request.groupName}");
    }

    sealed class ExperimentGroups
    {
        public Dictionary<string, string> groups = [];
    }
}
