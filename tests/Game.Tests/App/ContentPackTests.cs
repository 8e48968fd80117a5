using System.Diagnostics;
using System.IO.Compression;
using System.Text.Json.Nodes;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Server;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class ContentPackTests
{
    [Fact]
    public void AFailedPackIsReplacedByTheShippedOneUntilARetrySucceeds()
    {
        using var rig = new GameRig(new() { Start = false });
        List<double> attempts = [];
        rig.Line.Intercept = call =>
        {
            if (!call.Path.EndsWith("season_config_spring"))
                return null;
            attempts.Add(Time.Now);
            return attempts.Count <= 3 ? WebReply.Bytes([1, 2, 3], "application/zip") : null;
        };
        rig.Launch();
        var season = ServiceLocator.SeasonBundle;
        Assert.Equal((false, "Spring"), (season.IsServerBundle, PhraseLocalization.GetTranslationText("season_name")));
        Assert.NotNull(season.BundleConfig!.icon);

        rig.RunUntil(() => season.IsServerBundle, frame: 0.1);
        Assert.Equal([4, 9], attempts.Zip(attempts.Skip(1), static (earlier, later) => (int)(later - earlier)).Skip(1));
        Assert.All(rig.Errors, static error => Assert.Contains("does not match its hash", error));
    }

    [Fact]
    public void RetriesGiveUpAfterSeven()
    {
        using var rig = new GameRig(new() { Start = false });
        var attempts = 0;
        rig.Line.Intercept = call =>
            call.Path.EndsWith("season_config_spring") && ++attempts > 0 ? WebReply.Failure(CallFailure.NotFound, "Gone") : null;
        rig.Launch();
        rig.Run(260, 0.3);
        Assert.Equal(8, attempts);
        Assert.Single(rig.Errors, static error => error.Contains("Retry failed with max limit"));
    }

    /// <summary>A host's pack of photographs may have fifty megabytes.</summary>
    [Fact]
    public void ARefusedPackIsDownloadedOnce()
    {
        using var rig = new GameRig(new() { Start = false });
        var (zip, downloads) = (Zip(("notes.txt", "")), 0);
        var manifest = new PackManifest { packs = { ["season_config_spring"] = PackManifest.HashOf(zip) } };
        rig.Line.Intercept = call =>
            call.Path.EndsWith("season_config_spring") && ++downloads > 0 ? WebReply.Bytes(zip, "application/zip")
            : call.Path.Contains("/Season/") ? WebReply.Json(manifest) : null;
        rig.Launch();
        rig.Run(260, 0.3);
        Assert.Equal(1, downloads);
        Assert.Contains(rig.Errors, static error => error.Contains("'notes.txt' is no data file"));
    }

    /// <param name="movesFor">Seconds in which a little more of the pack arrives in each frame.</param>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(7, 17)]
    [InlineData(60, 20)]
    public void ASlowPackShowsItsProgressAndIsGivenUpWithoutAnAlarm(double movesFor, int givenUpAfter)
    {
        using var rig = new GameRig(new() { Start = false });
        double? began = null;
        rig.Line.Holds = call =>
        {
            if (!call.Path.EndsWith("season_config_spring"))
                return false;
            call.Progress!((float)Math.Min(Time.Now - (began ??= Time.Now), movesFor) / 100);
            return true;
        };
        rig.Launch(wait: false);
        rig.RunUntil(() => Time.Now > began + 8, frame: 0.1);
        Assert.Equal((true, $"Pictures {Math.Min(8, movesFor)}%"), (rig.Shows("pack"), rig.TextOf("pack")));
        rig.RunUntil(static () => ServiceLocator.SeasonBundle.HasConfig, eachFrame: () => Assert.False(rig.Shows("retry")), frame: 0.1);
        Assert.Equal(givenUpAfter, Math.Round(Time.Now - began!.Value));
        rig.WaitUntilLoaded();
        Assert.Contains("Web request timeout", Assert.Single(rig.Errors));
    }

    /// <summary>Fifty megabytes and the trial of their pictures take longer than the start waits.</summary>
    [Fact]
    public void ALargePackGoesOnComingWhenNobodyWaitsForItAnyLonger()
    {
        using var rig = new GameRig();
        var zip = Zip(("late.json", "{}"), ("dot.svg", "<svg xmlns='http://www.w3.org/2000/svg'/>"));
        var manager = ServiceLocator.AssetBundleManager;
        manager.manifestsData.Find(static data => data.group == BundleGroup.Season)!.Manifest!.packs["late"] = PackManifest.HashOf(zip);
        var (began, downloads) = (Time.Now, 0);
        rig.Line.Holds = call =>
        {
            if (!call.Path.EndsWith("/late") || Time.Now > began + 30)
                return false;
            call.Progress!((float)(Time.Now - began) / 30);
            return true;
        };
        rig.Line.Intercept = call => call.Path.EndsWith("/late") && ++downloads > 0 ? WebReply.Bytes(zip, "application/zip") : null;
        // It goes on until it is told to end.
        Process? trial = null;
        PackStore.StartTrial = _ =>
            trial = Process.Start(new ProcessStartInfo("sort") { RedirectStandardInput = true, RedirectStandardError = true })!;
        var first = Load();
        rig.Run(20.1);
        Assert.Equal([null], first);

        var second = Load();
        rig.Run(9);
        RunWithTheProgram(() => trial is not null);
        trial!.StandardInput.Close();
        RunWithTheProgram(() => second.Count > 0);
        PackStore.StartTrial = null;
        Assert.NotNull(second[0]);
        Assert.Equal(1, downloads);

        List<SeasonBundleConfig?> Load()
        {
            List<SeasonBundleConfig?> loaded = [];
            manager.LoadAsset<SeasonBundleConfig>(BundleGroup.Season, "late", "late").Done(loaded.Add);
            return loaded;
        }

        // On a busy machine it takes its time to start or end, and the game's clock mustn't run ahead.
        void RunWithTheProgram(Func<bool> done) => rig.RunUntil(done, eachFrame: static () => Thread.Sleep(1), frame: 0.001);
    }

    /// <summary>As after a power cut, which leaves files without their content.</summary>
    [Fact]
    public void APackThatIsDamagedOnTheDeviceComesAnew()
    {
        using var rig = new GameRig();
        rig.Relaunch(static () =>
        {
            var packs = Path.Combine(Application.PersistentDataPath, "packs");
            foreach (var file in Directory.GetFiles(packs, "*.json", SearchOption.AllDirectories))
                File.WriteAllText(file, "");
        });
        rig.RunUntil(static () => ServiceLocator.SeasonBundle.IsServerBundle, within: 60, frame: 0.1);
    }

    [Fact]
    public void AGiftWhosePackFailsComesFromTheShippedCopy()
    {
        using var rig = new GameRig(new() { Start = false, MeetsNotices = true });
        rig.Line.Intercept = static call => call.Path.Contains("/Info/") ? WebReply.Failure(CallFailure.Internal, "Down") : null;
        rig.Launch();
        rig.WaitFor("WelcomeGiftPopup");
    }

    [Fact]
    public void APackOfAFriendsServerDoesntStandInForTheHomeServers()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Key = "friends.example";
        Preferences.SetInt("UsageStatistics@friends.example", 0);
        rig.Launch();
        Assert.True(ServiceLocator.SeasonBundle.IsServerBundle);
        rig.Relaunch(() =>
        {
            rig.Line.Key = "home";
            rig.Line.Holds = static call => call.Path.StartsWith("/packs");
        }, wait: false);
        rig.RunUntil(static () => ServiceLocator.SeasonBundle is { HasConfig: true }, within: 90, frame: 0.1);
        Assert.False(ServiceLocator.SeasonBundle.IsServerBundle);
    }

    /// <summary>Earlier games kept the packs of all servers in one folder.</summary>
    [Fact]
    public void PacksThatTheServerDoesntOfferAreClearedAway()
    {
        using var rig = new GameRig(new() { Start = false });
        var strangers = Directory.CreateDirectory(Path.Combine(Application.PersistentDataPath, "packs", "Season", "strangers", new('0', 32)));
        rig.Launch();
        Assert.Equal((true, false), (ServiceLocator.SeasonBundle.IsServerBundle, Directory.Exists(strangers.Parent!.FullName)));
    }

    [Fact]
    public void WithEveryDownloadFailingEachFeatureHasItsPackAndItsScreenWarns()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Intercept = static call => call.Path.StartsWith("/packs") ? WebReply.Failure(CallFailure.Internal, "Down") : null;
        rig.Launch();
        Assert.All(
            ServiceLocator.AssetBundleManager.BundleDownloaders.OfType<IBundleDownloader>()
                .Where(static pack => pack.IsBundleDownloadNecessary),
            static pack => Assert.True(pack.HasConfig));
        foreach (var scene in (string[])["StoreV3Panel", "ChooseTablePanel", "AvatarChooserPopup", "SettingsPanel"])
        {
            rig.ForgetErrors();
            rig.Open(scene);
            Assert.Equal(scene != "SettingsPanel",
                rig.Errors.Any(static error => error.Contains(BaseSceneController.MissingBundleKey.GetLocalization())));
        }

        Assert.DoesNotContain(rig.Logged, static line => line.Contains("nothing reads") || line.Contains("is of the wrong kind"));
    }

    [Fact]
    public void TwoAssetsOfOnePackShareItsDownloadAndBringTheirOwnPictures()
    {
        using var rig = new GameRig();
        var zip = Zip(
            ("one.json", """{ "icon": "dot" }"""), ("two.json", """{ "icon": "icons/coin" }"""),
            ("sprites.json", """{ "dot": { "width": 4, "height": 4 } }"""),
            ("dot.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4"><rect width="4" height="4" fill="#FF0000"/></svg>"""));
        var manager = ServiceLocator.AssetBundleManager;
        manager.manifestsData.Find(static data => data.group == BundleGroup.Season)!.Manifest!.packs["both"] = PackManifest.HashOf(zip);
        var downloads = 0;
        rig.Line.Intercept = call => call.Path.EndsWith("/both") && ++downloads > 0 ? WebReply.Bytes(zip, "application/zip") : null;
        List<SeasonBundleConfig?> loaded = [];
        foreach (var asset in (string[])["one", "two", "none"])
            manager.LoadAsset<SeasonBundleConfig>(BundleGroup.Season, "both", asset).Done(loaded.Add);
        rig.RunUntil(() => loaded.Count == 3);

        Assert.Equal(1, downloads);
        Assert.Equal(["dot", "icons/coin"], loaded.Select(static config => config?.icon!.Name).OfType<string>().Order());
        Assert.Equal(Color.Hex("FF0000"), loaded.Find(static config => config?.Name == "one")!.icon!.Texture.GetPixel(2, 2));
    }

    [Fact]
    public void SeveralPacksCountAsFailedWhileOneIsOnlyTheShippedCopy()
    {
        using var rig = new GameRig();
        rig.Line.Intercept = static call =>
            call.Path.EndsWith("season_config_autumn") ? WebReply.Failure(CallFailure.Internal, "Down") : null;
        var seasons = new SceneObject("seasons")
            .AddComponent<Seasons>(static it => (it.bundleGroup, it.additionalAssetNames) = (BundleGroup.Season, ["season_config_autumn"]));
        seasons.Run();
        rig.RunUntil(() => seasons.Completed);
        Assert.Equal((false, "season_config_autumn"), (seasons.IsServerBundle, seasons["season_config_autumn"]!.Name));
        rig.Line.Intercept = null;
        seasons.RetryBundleDownload(1);
        rig.RunUntil(() => seasons.Completed);
        Assert.True(seasons.IsServerBundle);
    }

    /// <summary>It would share the line with the next one for minutes.</summary>
    [Fact]
    public void ALargePackStopsComingWhenTheGameBeginsAnew()
    {
        using var rig = new GameRig(new() { Start = false });
        var (coming, arrived) = (new HashSet<WebCall>(), 0f);
        rig.Line.Holds = call =>
        {
            if (!call.Path.EndsWith("season_config_spring"))
                return false;
            call.Progress!(arrived += 1e-5f);
            coming.Add(call);
            return true;
        };
        rig.Launch();
        rig.Restart();
        coming.Clear();
        rig.Run(1);
        Assert.Single(coming);
    }

    [Theory]
    [InlineData("../outside.json", 1)]
    [InlineData("/tmp/outside.json", 1)]
    [InlineData("run.dll", 1)]
    [InlineData("sound.ogg:hidden.svg", 1)]
    [InlineData("huge.ogg", 161 << 20)]
    [InlineData("long.json", 2 << 20)]
    public async Task APackThatHoldsWhatNoneMayIsRefusedWhole(string entry, int length)
    {
        var folder = Directory.CreateTempSubdirectory();
        var store = new PackStore(folder.FullName);
        var zip = Zip(("fine.json", "{}"), (entry, new string(' ', length)));
        await Assert.ThrowsAsync<AssetBundleException>(() => store.Add("Group/pack", PackManifest.HashOf(zip), new MemoryStream(zip)));
        Assert.Empty(folder.GetFiles("*", SearchOption.AllDirectories));
        Assert.Null(store.Open("Group/pack", PackManifest.HashOf(zip)));
        folder.Delete(recursive: true);
    }

    /// <summary>So a download of a few megabytes could fill the disk.</summary>
    [Fact]
    public async Task APackWhoseFilesLieOverEachOtherIsRefused()
    {
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        using (var file = archive.CreateEntry("a.ogg", CompressionLevel.NoCompression).Open())
            file.Write(new byte[8 << 20]);
        var once = bytes.ToArray();
        // The list of what is in it, with a line for the one file: no length when unpacked, and the same again and again.
        var line = once.AsSpan(once.AsSpan().LastIndexOf("PK\x01\x02"u8), 46 + "a.ogg".Length).ToArray();
        line.AsSpan(24, 4).Clear();
        var end = once.AsSpan(once.AsSpan().LastIndexOf("PK\x05\x06"u8)).ToArray();
        const short times = 21;
        BitConverter.TryWriteBytes(end.AsSpan(8), times);
        BitConverter.TryWriteBytes(end.AsSpan(10), times);
        BitConverter.TryWriteBytes(end.AsSpan(12), times * line.Length);
        byte[] zip = [.. once[..once.AsSpan().LastIndexOf("PK\x01\x02"u8)],
            .. Enumerable.Range(0, times).SelectMany(place => (byte[])[.. line[..46], (byte)('a' + place), .. line[47..]]), .. end];
        var folder = Directory.CreateTempSubdirectory();
        var store = new PackStore(folder.FullName);
        await Assert.ThrowsAsync<AssetBundleException>(() => store.Add("Group/pack", PackManifest.HashOf(zip), new MemoryStream(zip)));
        folder.Delete(recursive: true);
    }

    /// <summary>An empty folder takes 4 kB on most disks, and a name as long as that makes two thousand of them.</summary>
    [Fact]
    public async Task APackOfNothingButFoldersIsRefused()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var deep = string.Concat(Enumerable.Repeat("/d", 1000));
        var zip = Zip([.. Enumerable.Range(0, 50).Select(place => ($"{place}{deep}/a.json", ""))]);
        await Assert.ThrowsAsync<AssetBundleException>(
            () => new PackStore(folder).Add("Group/pack", PackManifest.HashOf(zip), new MemoryStream(zip)));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>It would clear away the group's packs, and could open one that was never tried.</summary>
    [Theory]
    [InlineData("Group/.")]
    [InlineData("Group/")]
    [InlineData("Group/pack/more")]
    public void ANameThatLeadsToNoFolderOfItsOwnIsRefused(string name) => Assert.Throws<AssetBundleException>(
        () => new PackStore(Path.Combine(Path.GetTempPath(), "no packs")).Open(name, new('0', 32)));

    /// <summary>A server can give its packs ever new names.</summary>
    [Fact]
    public async Task PacksThatFillTheirRoomAreRefusedAndBeginAnewAtTheNextStart()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var store = new PackStore(folder);
        var zip = Zip(("fine.json", "{}"));
        using (var large = File.Create(Path.Combine(folder, "other pack")))
            large.SetLength(513 << 20);
        await Assert.ThrowsAsync<AssetBundleException>(Add);
        store = new(folder);
        await Add();
        Directory.Delete(folder, recursive: true);

        Task Add() => store.Add("Group/pack", PackManifest.HashOf(zip), new MemoryStream(zip));
    }

    /// <summary>They take next to no room, but each start of the game would go through all of them.</summary>
    [Fact]
    public async Task PacksOfEverNewFoldersAreRefusedInTheEnd()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var store = new PackStore(folder);
        var zip = Zip((string.Concat(Enumerable.Repeat("d/", 1000)) + "a.json", ""));
        var added = 0;
        await Assert.ThrowsAsync<AssetBundleException>(async () =>
        {
            for (; added < 50; added++)
                await store.Add($"Group/pack {added}", PackManifest.HashOf(zip), new MemoryStream(zip));
        });
        Assert.InRange(added, 1, 20);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void TheHomeIsDressedForAsLongAsTheEventRuns()
    {
        using var rig = new GameRig(new()
        {
            Server = static server => server.Catalogue.Edit("configuration/home",
                static json => json["homeCustomization.default"]!["coinsFeverConfigId"] = JsonValue.Create("festival")),
        });
        Assert.False(rig.Shows("bunting"));
        rig.OnServer(static player => player.Wallet.Grant([Amounts.Reward("coinsFever.gift.1h", 1)], "test"));
        rig.RunUntil(() => rig.Shows("bunting"), within: 2);
        rig.Skip(TimeSpan.FromHours(1));
        rig.RunUntil(() => !rig.Shows("bunting"), within: 15);
        Assert.Empty(rig.Errors);
    }

    static byte[] Zip(params (string Name, string Text)[] files)
    {
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (name, text) in files)
            {
                using var writer = new StreamWriter(archive.CreateEntry(name, CompressionLevel.Fastest).Open());
                writer.Write(text);
            }

        return bytes.ToArray();
    }

    sealed class Seasons : BaseMultiBundleDownloader<SeasonBundleConfig>
    {
        public override string BundleAssetName => "season_config_winter";
    }
}
