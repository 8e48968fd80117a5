using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Tools;
using R3;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class ShellPartTests
{
    [Fact]
    public void EachAccountHasItsOwnSetting()
    {
        using var rig = new GameRig();
        var client = Services.Get<ISorvelClientV2>();
        var own = client.CurrentSession.Result;
        var signIn = client.SignIn(new Identity(Identity.Device, new string('x', 64)), create: true);
        rig.RunUntil(() => signIn.IsCompleted);
        using ObservablePreferencesInt observed = new("a", 1), unobserved = new("b", 2);
        List<int> seen = [];
        using var watching = observed.ObservableValue.Subscribe(seen.Add);
        (observed.Value, unobserved.Value) = (5, 6);
        client.SetSession(signIn.Result!);
        Assert.Equal(2, unobserved.Value);
        client.SetSession(own);
        Assert.Equal([1, 5, 1, 5], seen);
    }

    [Fact]
    public void ASceneBringsTheOnesThatItSitsOnAndOthersGo()
    {
        using var stage = new HeadlessStage();
        foreach (var (name, parent) in ((string, string)[])[("ChainA", "ChainB"), ("ChainB", "ChainC"), ("ChainC", "")])
            SceneManager.Register(name, _ => new SceneObject(name).AddComponent<SceneParent>(it => it.parent = parent));
        var loader = new SceneObject("loader").AddComponent<SceneLoader>(static it => it.autoUnloadAfterLoadChain = true);
        SceneManager.KeepAcrossScenes(loader.SceneObject);
        List<string> chain = [];
        loader.LoadChainComplete += (_, loaded) => chain.AddRange(loaded.Scenes.Select(static scene => scene.Name));
        var leaf = SceneManager.Load("ChainA", additive: true);
        stage.Run(0.3);
        Assert.Equal(["ChainB", "ChainA", "ChainC"], chain);
        Assert.Equal(SceneManager.Scenes, loader.GetAncestors(leaf));
    }

    [Fact]
    public void MarkedMembersTakeTheBackendsValues()
    {
        var user = UserPropertyRegistry.ApplyPropertiesDataSource(new Marked(),
            """{ "currency.coins": 9007199254740993, "user.level": "many", "user.done": true, "acct.name": "Ann", "user.other": 1 }""");
        Assert.Equal(
            """{"done":true,"name":"Ann","coins":9007199254740993,"level":0}""", UserPropertyRegistry.GetPropertiesDataSourceJson(user));
    }

    [Theory]
    [InlineData(1, "mailto")]
    [InlineData(2, "https")]
    public void OnlyTheLowestRatingAsksForAMail(int stars, string opens)
    {
        using var rig = new GameRig(new()
        {
            Server = static server =>
                server.Settings.links = new() { supportMail = "help@cards.example", downloadPage = "https://cards.example" },
        });
        rig.Open("Gallery.Shell");
        rig.Click("Rating");
        rig.Run(0.5);
        rig.Click($"star-{stars}");
        Assert.Equal(opens, Assert.Single(rig.Opened).Scheme);
    }

    sealed class Marked
    {
        [UserProperty(UserPropertyType.Currency, "coins")] public long coins = 1;
        [UserProperty(UserPropertyType.Userdata, "level")] public int level = 1;

        [UserProperty(UserPropertyType.Userdata, "done")] public bool Done { get; set; }
        [UserProperty(UserPropertyType.Account, "name")] public string Name { get; set; } = "";
    }
}
