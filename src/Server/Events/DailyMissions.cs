using System.Globalization;
using Harbinet.Events;
using Harbinet.Players;
using Harbinet.Server.Home;
using Harbinet.Server.Prizes;
using Harbinet.Server.Tables;
using Harbinet.Server.Videos;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server.Events;

/// <summary>
/// Three missions, a star mission for each day, and chests that their points fill until the week is over. They are kept as a user
/// datum, so every change is pushed before the call that made it is answered. Days and weeks roll over when the missions are next read,
/// at the latest when a match begins.
/// </summary>
sealed class DailyMissions : Feature
{
    const string File = "missions";
    const string Key = PlayerKeys.Missions;
    const string Video = "video.DefaultRewardedVideo";
    const int Normal = 3;

    MissionsFile catalogue = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        catalogue = Server.Catalogue.Read<MissionsFile>(File);
        foreach (var (name, mission) in catalogue.daily.Concat(catalogue.star))
            setup.Mission(File, name, mission);
        setup.Version("missionChange", catalogue.changeCost);
        setup.Check(CheckCatalogue);
        setup.UserData(Key, "");
        setup.On<Arriving>(arriving => Of(arriving.Player));
        setup.On<UserDataChanged>(change =>
        {
            if (change.Key == FirstSteps.Key)
                Of(change.Player);
        });
        setup.On<MatchStarted>(started => Of(started.Player));
        setup.On<MatchEnded>(Count);
    }

    [Call("Mission_Update")]
    Mission_UpdateEventDataOutput Update(Caller player, Mission_UpdateEventDataInput _)
    {
        Of(player);
        return new();
    }

    [Call("Mission_Change")]
    Mission_ChangeEventDataOutput Change(Caller player, Mission_ChangeEventDataInput request)
    {
        var (missions, index) = Find(player, request.MissionID);
        if (missions.normalMissions[index].IsDone)
            throw new Refusal("missionIsFinished");
        var today = DayOf(player.Now);
        var isByVideo = missions.lastVideoChange != today;
        player.Wallet.Pay([isByVideo ? Amounts.Cost(Video, 1) : catalogue.changeCost], because: "mission:change");
        if (isByVideo)
            missions.lastVideoChange = today;
        Replace(player, missions, index);
        return new();
    }

    [Call("Mission_Redeem")]
    Mission_RedeemEventDataOutput Redeem(Caller player, Mission_RedeemEventDataInput request)
    {
        var (missions, index) = Find(player, request.MissionID);
        Pay(player, missions, missions.normalMissions[index]);
        Replace(player, missions, index);
        return new();
    }

    [Call("Mission_RedeemStar")]
    Mission_RedeemStarEventDataOutput RedeemStar(Caller player, Mission_RedeemStarEventDataInput request)
    {
        var missions = Open(player);
        if (missions.starMission is not { redeemed: false } star || star.id != request.MissionID)
            throw new Refusal("missionNotFound");
        Pay(player, missions, star);
        star.redeemed = true;
        Keep(player, missions);
        return new();
    }

    [Call("Mission_RedeemChest")]
    Mission_RedeemChestEventDataOutput RedeemChest(Caller player, Mission_RedeemChestEventDataInput _)
    {
        var missions = Open(player);
        if (missions.chest is not { } chest || chest.score < chest.target)
            throw new Refusal("chestNotFull");
        var rewards = PayChest(player, chest);
        missions.chest = Next(chest);
        Keep(player, missions);
        return new() { rewards = rewards };
    }

    static void Pay(Caller player, UserMissionData missions, NormalMission mission)
    {
        if (!mission.IsDone)
            throw new Refusal("missionNotFinished");
        player.Wallet.Grant(mission.prize, because: $"mission:{mission.id}");
        missions.chest!.score += mission.points;
    }

    /// <summary>Only matches at tables with a stake count.</summary>
    void Count(MatchEnded ended)
    {
        var (player, started) = (ended.Player, ended.Match.started);
        if (!Array.Exists(ended.Match.transaction.costs, static cost => cost.IsCurrency()) || Read(player) is not { } missions)
            return;
        foreach (var mission in missions.normalMissions)
            Advance(mission);
        // A match belongs to the day on which it began, so it is counted before that day is let go.
        if (missions.starMission is { redeemed: false } star && star.day == DayOf(started))
            Advance(star);
        Keep(player, missions);

        void Advance(NormalMission mission)
        {
            if (Definition(mission.id) is { } definition)
                mission.score = (int)Math.Min(mission.target, mission.score + (long)definition.GainOf(ended.Result));
        }
    }

    UserMissionData Open(Caller player) => Of(player) ?? throw new Refusal("missionsNotOpen");

    (UserMissionData Missions, int Index) Find(Caller player, string id)
    {
        var missions = Open(player);
        var index = Array.FindIndex(missions.normalMissions, mission => mission.id == id);
        return index >= 0 ? (missions, index) : throw new Refusal("missionNotFound");
    }

    /// <summary>The missions as of now; none before the first steps are done.</summary>
    UserMissionData? Of(Caller player)
    {
        if (!FirstSteps.Of(player).All(static step => step.completed))
            return null;
        var missions = Read(player) ?? new();
        Keep(player, missions);
        return missions;
    }

    static UserMissionData? Read(Caller player) =>
        player.Data.Text(Key) is { Length: > 0 } json ? RecordJson.Read<UserMissionData>(json) : null;

    void Replace(Caller player, UserMissionData missions, int index)
    {
        missions.normalMissions[index] = Draw(player, missions, former: missions.normalMissions[index]);
        Keep(player, missions);
    }

    /// <summary>Lets go of what is over, fills what is empty, and stores the rest.</summary>
    void Keep(Caller player, UserMissionData missions)
    {
        if (missions.chest is not { } chest || IsOver(chest.ends, days: 7))
        {
            PayForgotten(player, missions.chest);
            missions.chest = ChestOf(rank: 1, score: 0, Window.Write(Calendar.At("week").End));
        }

        if (missions.starMission is not { } star || (IsOver(star.next, days: 1) && (star.redeemed || !star.IsDone)))
            missions.starMission = DrawStar(player, missions);

        missions.changeCost = catalogue.changeCost.amount;
        // An unfinished mission that has left the catalogue couldn't be finished any more.
        missions.normalMissions = Array.FindAll(missions.normalMissions, mission => mission.IsDone || Definition(mission.id) is not null);
        while (missions.normalMissions.Length < Normal)
            missions.normalMissions = [.. missions.normalMissions, Draw(player, missions, former: null)];
        player.Data.Set(Key, missions);
    }

    /// <summary>What was full when the week ended is paid then.</summary>
    void PayForgotten(Caller player, MissionChest? chest)
    {
        while (chest is not null && chest.score >= chest.target)
        {
            PayChest(player, chest);
            chest = Next(chest);
        }
    }

    /// <summary>
    /// Pays the prize that the chest has shown. If the catalogue has renamed that, it pays the one in its place: otherwise the player
    /// couldn't arrive while it is due.
    /// </summary>
    RewardAmount[] PayChest(Caller player, MissionChest chest)
    {
        var prize = Server.Feature<PrizeBook>().Has(chest.id)
            ? chest.id
            : catalogue.chests[Math.Min(chest.rank, catalogue.chests.Length) - 1].vgPrize;
        return player.GrantPrize(prize, because: $"mission:{prize}");
    }

    MissionChest Next(MissionChest chest) =>
        ChestOf(Math.Min(chest.rank + 1, catalogue.chests.Length), chest.score - chest.target, chest.ends);

    MissionChest ChestOf(int rank, int score, string ends) =>
        new()
        {
            id = catalogue.chests[rank - 1].vgPrize,
            target = catalogue.chests[rank - 1].target,
            rank = rank,
            score = score,
            ends = ends
        };

    NormalMission Draw(Caller player, UserMissionData missions, NormalMission? former)
    {
        var (id, mission) = Another(catalogue.daily, former, [.. missions.normalMissions, missions.starMission]);
        return Given(player, new NormalMission(), id, mission, mission.vgPrize);
    }

    StarMission DrawStar(Caller player, UserMissionData missions)
    {
        var (id, mission) = Another(catalogue.star, missions.starMission, missions.normalMissions);
        var prize = Server.Feature<FeatureSwitches>().IsOn(player, "coupons") ? mission.vgPrize : catalogue.starPrizeWithoutCoupons;
        return Given(player, new StarMission { day = DayOf(player.Now), next = Window.Write(Calendar.At("day").End) }, id, mission, prize);
    }

    /// <summary>Not the former one again, and of another type than those that the player has beside it.</summary>
    KeyValuePair<string, MissionNormalConfig> Another(
        Dictionary<string, MissionNormalConfig> from, NormalMission? former, NormalMission?[] present)
    {
        var others = from.Where(entry => entry.Key != former?.id).ToArray();
        var free = Array.FindAll(others, entry => !Array.Exists(present, other => other != former && other?.type == entry.Value.type));
        var choice = free is [] ? others : free;
        return choice[Server.Chance.Next(choice.Length)];
    }

    static T Given<T>(Caller player, T mission, string id, MissionNormalConfig definition, string prize) where T : NormalMission
    {
        (mission.id, mission.type, mission.target, mission.points) = (id, definition.type, definition.target, definition.points);
        mission.prize = player.DrawPrize(prize);
        return mission;
    }

    MissionNormalConfig? Definition(string id) => catalogue.daily.GetValueOrDefault(id) ?? catalogue.star.GetValueOrDefault(id);

    string DayOf(DateTime moment) => Calendar.At("day", moment).Start.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Never on a machine that has lost its date: there it is before the calendar's first day.</summary>
    bool IsOver(string end, int days) => Server.Now >= Calendar.At("day").Start
        && Server.Now >= DateTime.Parse(end, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind)
            .JudgedAnew(Server.Now, TimeSpan.FromDays(days));

    void CheckCatalogue()
    {
        if (catalogue.daily.Values.DistinctBy(static mission => mission.type).Count() <= Normal || catalogue.star.Count < 2)
            throw Catalogue.Fault(File, "daily", $"there must be missions of more than {Normal} types, and two star missions");
        if (Array.Find(catalogue.chests, chest => chest.target < 1 || !Server.Feature<PrizeBook>().Has(chest.vgPrize)) is { } wrong)
            throw Catalogue.Fault(File, wrong.vgPrize, "a chest needs a target and a prize");
        if (!Server.Feature<PrizeBook>().Has(catalogue.starPrizeWithoutCoupons))
            throw Catalogue.Fault(File, "starPrizeWithoutCoupons", "there is no such prize");
        if (!Server.Goods.IsCost(Video))
            throw Catalogue.Fault(VideosFile.Name, Video, "the missions need this placement");
    }

    sealed class MissionsFile
    {
        public PaymentAmount changeCost = new();
        public string starPrizeWithoutCoupons = "";
        public Chest[] chests = [];
        public Dictionary<string, MissionNormalConfig> daily = [];
        public Dictionary<string, MissionNormalConfig> star = [];
    }

    sealed record Chest(int target, string vgPrize);
}
