using Harbinet.Competition;
using Harbinet.Server.Tables;
using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.ClubWar;

/// <summary>
/// The same war for the older screens: there an attack is a match at a table of the war, and its outcome says how many swords are thrown.
/// Goals are collected one by one. No player meets these screens, but every game loads this record at its start.
/// </summary>
sealed class TowerClubWar : Feature
{
    const string Because = "clubWar";

    TowerClubWarConfig rules = new();

    ClubWars Wars => Server.Feature<ClubWars>();

    WarNews News => Server.Feature<WarNews>();

    protected internal override void SetUp(Setup setup)
    {
        var file = Server.Catalogue.Read<WarFile>(WarFile.Name);
        rules = file.battles;
        (rules.minScoreForPrize, rules.segmentedWarPrizes, rules.personalGoalsSteps) = (file.MinScoreForPrize, file.chests, file.goals);
        setup.Config("towerClubWar", "default", rules);
        setup.Config("bundlesName", "default", new { tcw_table_tournament = file.tableLook });
        setup.Module(TowerClubWarContainer.Module, StateOf);
        setup.On<MatchAdmission>(Admit);
        setup.On<MatchStarted>(Begin);
        setup.On<MatchEnded>(Strike);
        setup.On<MatchAnnulled>(annulled => Wars.ViewOf(annulled.Player).Progress.battles.Remove(annulled.Match.matchId));
        setup.Check(() =>
        {
            foreach (var code in (string[])[rules.zivazoTableShortCode, rules.coincheTableShortCode])
                if (Server.Feature<TableCatalogue>().Find(code) is null)
                    throw Catalogue.Fault(WarFile.Name, "battles", $"there is no table \"{code}\"");
        });
    }

    [Call("TowerClubWarModule_GetData")]
    TowerClubWarModule_GetDataEventDataOutput GetData(Caller player) =>
        new() { TowerClubWarResponse = StateOf(player).towerClubWarResponse };

    /// <summary>Only notes what the next match at a table of the war is for.</summary>
    [Call("TowerClubWarModule_AttackTower")]
    void Choose(Caller player, TowerClubWarModule_AttackTowerEventDataInput request)
    {
        var view = Wars.ViewOf(player);
        if (Wars.ObstacleTo(view, request.TowerIndex, rules.isShadowWarEnabled) is { } obstacle)
            throw new Refusal("noAttack", obstacle) { Toast = "cw_cant_attack_tower" };
        if (request.AttackOptionIndex < 0 || request.AttackOptionIndex >= rules.attackMultipliers.Length)
            throw new Refusal("unknownAttackOption");
        view.Progress.attack = new(request.TowerIndex, request.AttackOptionIndex);
    }

    [Call("TowerClubWarModule_PurchaseShields")]
    TowerClubWarModule_PurchaseShieldsEventDataOutput BuyShields(Caller player)
    {
        var view = Wars.ViewOf(player);
        if (view.CampaignState(rules.isShadowWarEnabled) != ClubWarCampaignState.Running
            || view.ShieldsPurchasability != TowerClubWarShieldPurchasability.Enabled)
            throw new Refusal("noShields", $"Shields can't be bought: {view.ShieldsPurchasability}.");
        var (cost, count) = (Wars.Rules.shields.cost, Wars.Rules.shields.count);
        player.Wallet.Pay([Amounts.Cost(cost.id, (long)(cost.amount * rules.CurrentShieldCostMultiplier(Server.Now)))], Because);
        var added = Wars.PutShields(view, (int)(count * rules.CurrentShieldValueMultiplier(Server.Now)));
        News.Tell(view.Sides!, player);
        return new() { Response = new(added) };
    }

    [Call("TowerClubWarModule_RedeemGoalPrize")]
    TowerClubWarModule_RedeemGoalPrizeEventDataOutput RedeemGoal(Caller player, TowerClubWarModule_RedeemGoalPrizeEventDataInput request)
    {
        var view = Wars.ViewOf(player);
        var goal = Wars.UnpaidGoals(view).FirstOrDefault(goal => goal.unlockPoints == request.ScoreThreshold)
            ?? throw new Refusal("noGoalPrize");
        return new() { Response = Pay(view, goal) };
    }

    [Call("TowerClubWarModule_RedeemAllAvailableGoalPrizes")]
    TowerClubWarModule_RedeemAllAvailableGoalPrizesEventDataOutput RedeemGoals(Caller player)
    {
        var view = Wars.ViewOf(player);
        RedeemPersonalGoalPrizeResponse[] paid = [.. Wars.UnpaidGoals(view).ToArray().Select(goal => Pay(view, goal))];
        return new() { Response = new() { Successful = paid is not [], PlayerScore = view.Score, GoalsRedeemed = paid } };
    }

    [Call("TowerClubWarModule_RedeemWarPrize")]
    TowerClubWarModule_RedeemWarPrizeEventDataOutput RedeemWar(Caller player)
    {
        var view = Wars.ViewOf(player);
        if (view.WarState != ClubWarState.ConcludedAndRedeemable)
            throw new Refusal("noWarPrize");
        return new() { Response = new(true, Wars.PayChest(view)) { outcome = view.Outcome.ToString() } };
    }

    [Call("TowerClubWarModule_SetTutorialDone")]
    void EndTutorial(Caller player) => Wars.ViewOf(player).Lessons.isDone = true;

    [Call("TowerClubWarModule_SetShadowTutorialDone")]
    void EndShadowTutorial(Caller player) => Wars.ViewOf(player).Lessons.isShadowDone = true;

    [Call("TowerClubWarModule_SetMatchmakingSeen")]
    void SeeEnemy(Caller player) => Wars.ViewOf(player).Progress.hasSeenMatchmaking = true;

    [Call("TowerClubWarModule_SetLastBattleUpdateSeen")]
    void SeeBattle(Caller player) => Wars.ViewOf(player).Progress.lastBattle?.Seen();

    TowerClubWarContainer StateOf(Caller player)
    {
        var (view, record) = (Wars.ViewOf(player), new TowerClubWarResponse());
        view.Fill(record, Wars.Rules, rules.isShadowWarEnabled);
        record.lastBattleResult = view.Progress.lastBattle ?? record.lastBattleResult;
        // Games wait until this says that an enemy was looked for; whether there is one stands in the record.
        return new()
        {
            _id = record.warId,
            towerClubWarResponse = record,
            matchmakingState = TowerClubWarMatchmakingState.Matched,
            activeConfigName = "default"
        };
    }

    RedeemPersonalGoalPrizeResponse Pay(WarView view, TowerClubWarPersonalGoalStep goal) => new()
    {
        Successful = true, Rewards = Wars.Pay(view, goal), ScoreThreshold = goal.unlockPoints,
        StepIndex = Array.IndexOf(Wars.Rules.goals, goal),
    };

    bool IsTable(TableConfig table) => table.shortCode == rules.zivazoTableShortCode || table.shortCode == rules.coincheTableShortCode;

    void Admit(MatchAdmission admission)
    {
        if (!IsTable(admission.Table))
            return;
        if (admission.Player.Record<WarProgress>() is { attack: { } attack } progress && progress.edition == Wars.Times.Number)
            admission.Costs.AddRange(rules.attackMultipliers[attack.attackOptionIndex].costs);
        else
            admission.Refuse("noTowerChosen");
    }

    /// <summary>What is chosen during the match is for the next one.</summary>
    void Begin(MatchStarted started)
    {
        if (!IsTable(started.Table))
            return;
        var progress = Wars.ViewOf(started.Player).Progress;
        if (progress.attack is { } attack)
            progress.battles[started.Match.matchId] = attack;
        progress.attack = null;
    }

    /// <summary>A match that ends after the battles throws nothing.</summary>
    void Strike(MatchEnded ended)
    {
        if (!IsTable(ended.Table))
            return;
        var view = Wars.ViewOf(ended.Player);
        if (!view.Progress.battles.Remove(ended.Match.matchId, out var attack) || view.WarState != ClubWarState.Ready)
            return;
        var (result, range) = ended.Result.result switch
        {
            MatchResult.Won => (TowerClubBattleResult.Won, rules.scoreForBattleWon),
            MatchResult.Draw => (TowerClubBattleResult.Draw, rules.scoreForBattleDraw),
            _ => (TowerClubBattleResult.Lost, rules.scoreForBattleLost),
        };
        var multiplier = rules.attackMultipliers[attack.attackOptionIndex].scoreMultiplier;
        var swords = (int)(Server.Chance.Next(range.min, range.max + 1) * multiplier);
        var broken = swords == 0 ? 0 : Wars.Throw(view, attack.towerIndex, swords);
        view.Progress.lastBattle = new()
        {
            attackOptionIndex = attack.attackOptionIndex, lastBattleMultiplier = multiplier, outcome = result.ToString(),
            swordScored = WarClub.At(attack.towerIndex, swords), shieldsBroken = WarClub.At(attack.towerIndex, broken),
        };
        if (swords > 0)
            News.Tell(view.Sides!, ended.Player);
    }
}
