using Harbinet.App;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Backend;

/// <summary>The three ways in which a feature gets its data: modules, stored records and pushes.</summary>
public sealed class FeatureDataTests : ClientTests
{
    [Fact]
    public void EachGetterGetsItsModuleWhateverTheOthersDo()
    {
        Getter[] getters = [new("Faulty"), new("Big"), new("List"), new("Missing"), new("")];
        getters[0].DataReceivedEvent += static () => throw new InvalidOperationException("A feature's own fault");
        Answer("{'Faulty':{},'Big':{'amount':9007199254740993},'List':[1]}");
        var step = new SceneObject("modules").AddComponent<GenericRunTimeDataGetter>(step => step.dataGetters = getters);

        step.Run();
        rig.RunUntil(() => step.Completed);

        Assert.Equal([true, true, false, false, false], getters.Select(static getter => getter.HasData));
        Assert.Equal(9007199254740993, getters[1].Data!.amount);
        Assert.DoesNotContain("\"moduleName\":\"\"", rig.Line.Sent.Single(static call => call.Name == "PlayerData_GetModulesData").Payload);

        Answer("{'error':{'id':'no','isFatal':true}}");
        var failed = false;
        getters[1].ReloadData(onErrorCallback: _ => failed = true);
        rig.RunUntil(() => failed);
        Assert.True(getters[1].HasData);
    }

    [Fact]
    public void StoredRecordsAreReadUnderKeysWithAPointAndLazyOnesOnDemand()
    {
        var service = new SorvelRuntimeDataService(
            rig.Client, [RunTimeDataInfo.Of<Prize>("prizes", "low"), RunTimeDataInfo.Of<Prize>("prizes", "high", lazy: true)]);
        Answer("{'prizes.low':{'amount':1},'prizes.high':{'amount':2}}");
        var calledBack = 0;
        service.Initialize(() => calledBack++);
        World.Run(0.1);
        Assert.Equal((1, null), (service.Get<Prize>()?.amount, service.Get<Prize>(key: "high")));

        Prize? high = null;
        service.Load<Prize>(prize => high = prize, "prizes", "high");
        World.Run(0.1);
        Answer("{'prizes.low':{'amount':3}}");
        Services.Get<ISorvelClientV2>().SetSession(rig.Client.CurrentSession! with { Username = "Renamed" });
        World.Run(0.1);

        Assert.Equal((3, 2, 1), (service.Get<Prize>()?.amount, high?.amount, calledBack));
    }

    [Fact]
    public void AListenerHearsItsOwnCodeOnceAndOutlivesABrokenPush()
    {
        var listener = new SceneObject("listener").AddComponent<Listener>();
        listener.Enabled = false;
        listener.Enabled = true;
        Services.Get<ISorvelClientV2>().SetSession(rig.Client.CurrentSession! with { Username = "Renamed" });

        rig.Line.Push((int)NotificationCodeId.Safe, "{");
        rig.Line.Push((int)NotificationCodeId.Ban, "{\"amount\":1}");
        rig.Line.Push((int)NotificationCodeId.Safe, "{\"amount\":2}");
        stage.Step();
        listener.Enabled = false;
        rig.Line.Push((int)NotificationCodeId.Safe, "{\"amount\":3}");
        stage.Step();

        Assert.Equal([2], listener.Heard);
        Assert.Single(errors.Texts);
    }

    void Answer(string json) => rig.Line.Rewrite = (_, _) => json.Replace('\'', '"');

    public sealed class Prize : RunTimeData
    {
        public long amount = -1;
    }

    sealed class Getter(string module) : BaseRunTimeTypedDataGetter<Prize>(module)
    {
        protected override void OnDataReceived(Prize data) { }
    }

    sealed class Listener : BaseNotificationListener<Prize>
    {
        public List<long> Heard { get; } = [];

        protected override NotificationCodeId NotificationId => NotificationCodeId.Safe;

        protected override void ProcessNotification(Prize notification) => Heard.Add(notification.amount);
    }
}
