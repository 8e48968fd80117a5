using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.Tests.Backend;

public sealed class ConfigurationTests : ClientTests
{
    static ISorvelConfig Config => Services.Get<ISorvelConfig>();

    static string CachePath => Path.Combine(Application.PersistentDataPath, "configCache.bin");

    string[][] Downloads => [.. rig.Line.Sent.Where(static call => call.Name == "readConfigObjects")
        .Select(static call => RecordJson.Read<ReadConfigObjectsRequest>(call.Payload).configIds)];

    [Fact]
    public void LoadsOfOneMomentShareACallAndNothingIsAskedForTwice()
    {
        var coins = Config.GetConfig<CurrencyConfig>("coins");
        var both = Config.GetConfigsOfType<CurrencyConfig>("currency.coins", "tokens");
        Assert.Null(Config.GetCachedConfig<CurrencyConfig>("coins"));
        rig.RunUntil(() => Downloads.Length == 1);
        var late = Config.GetConfigsOfType("currency", "tokens", "partial.ScratchTicketLow");
        rig.Await(late);

        Assert.Equal(("currency.coins", 2), (coins.Result.ConfigId, both.Result.Count));
        Assert.IsType<CurrencyPartialConfig>(late.Result[1]);
        Assert.True(Config.GetConfig("currency.coins").IsCompletedSuccessfully);
        Assert.Equal([["currency.coins", "currency.tokens"], ["currency.partial.ScratchTicketLow"]], Downloads);
        Assert.Throws<ConfigNotFoundException>(() => rig.Await(Config.GetConfig("currency.shells")));
    }

    [Fact]
    public void AFailedDownloadDoesNotFailTheNextWhichKeepsWhatHadCome()
    {
        rig.Line.Answer = call => Downloads.Length < 3 ? null : call.Failure(new(CallFailure.BadRequest, "No"));
        Assert.Throws<RpcException>(() => rig.Await(Config.GetAllConfigs()));

        rig.Line.Answer = null;
        Assert.NotEmpty(rig.Await(Config.GetAllConfigs()));
        Assert.Empty(Downloads[..2].SelectMany(static ids => ids).Intersect(Downloads[3..].SelectMany(static ids => ids)));
    }

    [Fact]
    public void TheNextStartDownloadsOnlyWhatHasChanged()
    {
        var all = rig.Await(Config.GetAllConfigs()).ConvertAll(static config => config.ConfigId);
        var entries = ((DefaultConfigCache)Services.Get<IConfigCache>()).Cache.ToDictionary();
        rig.Server.Catalogue.Edit("configuration/language", static json => json["language.default"]!["defaultLanguage"] = "French");
        rig.Server.Restart();
        rig.Line.Sent.Clear();
        rig.Launch();
        Assert.Throws<InvalidOperationException>(() => Config.GetCachedConfig("currency.coins"));
        rig.SignIn();
        Assert.Equal(entries, ((DefaultConfigCache)Services.Get<IConfigCache>()).Cache);

        var again = rig.Await(Config.GetAllConfigs());

        Assert.Equal([["language.default"]], Downloads);
        Assert.Equal(all, again.Select(static config => config.ConfigId));
        Assert.Equal("French", Config.GetCachedConfig<LanguageConfig>("default")!.DefaultLanguage);
    }

    [Theory]
    [InlineData("[")]
    [InlineData("{\"initialValue\":7,")]
    public void WhatIsDamagedWithinTheCacheIsDownloadedAgain(string beginning)
    {
        var version = rig.Await(Config.GetConfig("currency.coins")).ConfigVersion;
        var content = Services.Get<IConfigCache>().Get(version);
        Services.Get<IConfigCache>().Set(version, content.Replace("{", beginning));
        rig.Launch();
        rig.SignIn();

        Assert.Equal("currency.coins", rig.Await(Config.GetConfig("currency.coins")).ConfigId);
        Assert.Equal(content, Services.Get<IConfigCache>().Get(version));
    }

    [Theory]
    [InlineData(0, 2, "version mismatch. Expected: 1, actual: 2")]
    [InlineData(30, 255, "Loading the configuration cache")]
    public void ADamagedCacheCountsAsEmptyAndIsReplaced(int place, byte damage, string error)
    {
        var path = CachePath + ".test";
        new DefaultConfigCache(path).Dispose();
        Assert.Empty(new DefaultConfigCache(path).Cache);
        Assert.Empty(errors.Texts);
        var bytes = File.ReadAllBytes(path)[..40];
        bytes[place] = damage;
        File.WriteAllBytes(path, bytes);

        using (var cache = new DefaultConfigCache(path))
            cache.Set("v1", "{\"name\":\"Zoé\"}");

        Assert.Contains(error, Assert.Single(errors.Texts));
        Assert.Equal("{\"name\":\"Zoé\"}", Assert.Single(new DefaultConfigCache(path).Cache).Value);
    }

    [Fact]
    public void ASingleSectionPrefersTheDefaultAndOneThatIsNotSentKeepsItsDeclaration()
    {
        var config = new DerivaDezuri();
        config.SetConfigs([Section<LanguageConfig>("language", "x"), Section<ReferralRewardsData>("referralRewards", "x")]);

        config.SetConfigs(
            [Section<ABTestConfig>("abTest", "other"), Section<ABTestConfig>("abTest", "default"),
                Section<SerializationInfoConfigs>("infos", "a")]);

        Assert.Empty(errors.Texts);
        Assert.Equal(("default", "a"), (config.abTestConfig.ConfigName, Assert.Single(config.infos).ConfigName));
        Assert.Null(config.languageConfig);
        Assert.Equal("", config.referralRewards.ConfigName);
    }

    [Fact]
    public void ASubtypeWithoutAClassTakesItsAncestors()
    {
        Assert.Equal("currency.partial", ConfigTypeRegistry.GetConfigType<CurrencyPartialConfig>());
        Assert.Equal(typeof(CurrencyConfig), ConfigTypeRegistry.GetConfigClass("currency.gems.red"));
        Assert.Equal(
            (false, true), (ConfigTypeRegistry.IsExactClassKnown("currency.gems.red"), ConfigTypeRegistry.IsExactClassKnown("currency")));
        Assert.False(ConfigTypeRegistry.IsClassKnown("currencyX"));
    }

    /// <summary>Each of its beginnings is a type of its own.</summary>
    [Fact]
    public void AnIdOfEndlessTypesIsRefusedBeforeItFillsTheMemory() =>
        Assert.Throws<ArgumentException>(static () => new ConfigManifest(new() { [string.Join(".", Enumerable.Repeat("a", 10_000))] = "1" }));

    static T Section<T>(string type, string name) where T : ConfigObject, new() => new() { ConfigType = type, ConfigName = name };
}
