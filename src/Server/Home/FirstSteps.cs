using Harbinet.FTUE;
using Harbinet.Players;
using Harbinet.Server.Prizes;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Home;

/// <summary>
/// The first steps of a new player. Each account gets its own copy of the catalogue's steps; only the first open one advances, and
/// each pays once. They are kept as a user datum, so every change is pushed before the call that made it is answered.
/// </summary>
public sealed class FirstSteps : Feature
{
    public const string Key = PlayerKeys.Progression;

    const string File = "first-steps";
    const string MatchType = "match";

    StepsFile catalogue = null!;

    public static FTUEProgression[] Of(Caller player) => RecordJson.Read<FTUEProgression[]>(player.Data.Text(Key));

    /// <summary>A step that the player lacks counts as done.</summary>
    public static bool IsDone(string progression, string step) =>
        Array.TrueForAll(RecordJson.Read<FTUEProgression[]>(progression), own => own.id != step || own.completed);

    public bool Has(string step) => Server.Catalogue.Read<StepsFile>(File).progression.Any(own => own.id == step);

    /// <summary>The player has done once more what steps of this type count.</summary>
    public void Count(Caller player, string type)
    {
        var steps = Of(player);
        if (Current(steps) is { } step && step.type == type)
            Advance(player, steps, step, by: 1);
    }

    protected internal override void SetUp(Setup setup)
    {
        catalogue = Server.Catalogue.Read<StepsFile>(File);
        setup.Check(CheckCatalogue);
        setup.Config("progressionSystem", "default", catalogue);
        setup.UserData(Key, "[]");
        setup.OpenAppPart("user.progression", Of);
        setup.On<AccountCreated>(created => created.Player.Data.Set(Key,
            Array.ConvertAll(
                catalogue.progression, static step => new FTUEProgression { id = step.id, target = step.target, type = step.type })));
        setup.On<MatchEnded>(ended =>
        {
            if (!ended.Table.IsTutorial && ended.Result.result != MatchResult.Unfinished)
                Count(ended.Player, MatchType);
        });
    }

    [Call("FTUE_View")]
    FTUE_ViewEventDataOutput View(Caller player, FTUE_ViewEventDataInput request)
    {
        Complete(player, request.id, FTUEProgression.View);
        return new();
    }

    [Call("FTUE_Consume")]
    FTUE_ConsumeEventDataOutput Consume(Caller player, FTUE_ConsumeEventDataInput request) =>
        new() { rewards = Complete(player, request.id, FTUEProgression.Consume) };

    RewardAmount[] Complete(Caller player, string id, string type)
    {
        var steps = Of(player);
        var step = Array.Find(steps, step => step.id == id && step.type == type) ?? throw new Refusal("stepNotFound");
        if (step.completed)
            return [];
        if (step != Current(steps))
            throw new Refusal("stepIsWaiting");
        return Advance(player, steps, step, by: step.target);
    }

    RewardAmount[] Advance(Caller player, FTUEProgression[] steps, FTUEProgression step, int by)
    {
        step.progress = Math.Min(step.target, step.progress + by);
        step.completed = step.progress == step.target;
        player.Data.Set(Key, steps);
        return step.completed && Array.Find(catalogue.progression, item => item.id == step.id) is { vgPrize: not "" } paying
            ? player.GrantPrize(paying.vgPrize, because: $"firstStep:{step.id}")
            : [];
    }

    void CheckCatalogue()
    {
        foreach (var step in catalogue.progression)
        {
            if (step.target < 1 || catalogue.progression.Count(other => other.id == step.id) > 1)
                throw Catalogue.Fault(File, step.id, "a step needs an id of its own and a target of 1 or more");
            if (step.vgPrize != "" && !Server.Feature<PrizeBook>().Has(step.vgPrize))
                throw Catalogue.Fault(File, step.id, $"there is no prize '{step.vgPrize}'");
        }

        if (Array.Find(catalogue.roadmap, card => catalogue.progression.All(step => step.id != card.id)) is { } stray)
            throw Catalogue.Fault(File, stray.id, "the roadmap names no step");
    }

    static FTUEProgression? Current(FTUEProgression[] steps) => Array.Find(steps, static step => !step.completed);

    sealed class StepsFile
    {
        public FTUEProgressionItemConfig[] progression = [];
        public FTUERoadmapItemConfig[] roadmap = [];
    }
}
