using Harbinet.Server.Clubs;
using Harbinet.Server.Tables;

namespace Harbinet.Server.ClubWar;

/// <summary>Matches at tables that cost tokens bring a club's members swords, from the war's start until the battles end.</summary>
sealed class WarSwords : Feature
{
    const string Tag = "CWSwords";

    protected internal override void SetUp(Setup setup) => setup.On<MatchAdmission>(Promise);

    void Promise(MatchAdmission admission)
    {
        var (player, table, wars) = (admission.Player, admission.Table, Server.Feature<ClubWars>());
        if (!table.HasTag(Tag) || !wars.Times.War.Play.Holds(Server.Now) || Server.Now >= wars.Times.Battles.End
            || !Server.Feature<Calendar>().IsOpenFor(player, WarTimes.Entry) || player.Club() is null)
            return;
        var (tokens, swords) =
            (table.Costs.Where(static cost => cost.id == Goods.Tokens).Sum(static cost => cost.amount), wars.Rules.swords);
        foreach (var (outcome, each) in (ReadOnlySpan<(List<RewardAmount>, float)>)
            [(admission.Win, swords.win), (admission.Tie, swords.tie), (admission.Lose, swords.lose)])
            if ((long)MathF.Round(each * tokens) * (long)admission.Request.tableMultiplier is > 0 and var amount)
                outcome.Add(Amounts.Reward(ClubWars.Sword, amount));
    }
}
