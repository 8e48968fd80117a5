using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Analytics;

public sealed class CollectorTests : IDisposable
{
    readonly List<(double At, string Body)> posts = [];
    GameRig rig = null!;

    static int Waiting
    {
        get
        {
            var queue = new AnalyticsPreferencesPersistence();
            return queue.End - queue.Begin;
        }
    }

    public void Dispose() => rig.Dispose();

    [Fact]
    public void LinesGoInBatchesOfTenWithTheirContextsAsTexts()
    {
        Start();
        Answer(_ => null);
        Send(25);
        rig.RunUntil(() => Waiting == 0);

        Assert.Equal([10, 10, 5], posts.Select(post => post.Body.Count(letter => letter == '\n')));
        Assert.Equal(Enumerable.Range(0, 25), Numbers());
        var line = Collected()[^1];
        Assert.Equal(["app", "device", "user", "testing", "adv", "audience"],
            line.contexts.Select(context => context.Split("/analytics/")[1].Split("_ctx")[0]));
        Assert.True(line.tstamp_is_safe);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AFailedBatchGoesAgainUnchangedAndBeingToldToWaitLeavesTheBackOffAlone()
    {
        Start();
        Answer(post => post switch { 1 or 3 => WebReply.Plain("", 500), 2 => WebReply.Plain("", 429).With("Retry-After", "5"), _ => null });
        Send(3);
        rig.RunUntil(() => posts.Count == 4);

        Assert.Single(posts.Select(post => post.Body).Distinct());
        foreach (var (wait, i) in new[] { (1, 0), (5, 1), (2, 2) })
            Assert.InRange(posts[i + 1].At - posts[i].At, wait - 0.01, wait * 1.1 + 0.2);
    }

    [Fact]
    public void EachEventArrivesOnceAcrossALostAnswerAKilledGameAndAServerThatWasAway()
    {
        Start();
        rig.Line.Intercept = call =>
        {
            if (!call.Path.EndsWith("/events"))
                return null;
            rig.Server.Core!.Serve(call, "", _ => { });
            return WebReply.Plain("", 502);
        };
        Send(15);
        rig.Run(3);
        rig.Relaunch(meanwhile: () =>
        {
            rig.Line.Intercept = null;
            rig.Server.Restart();
        });
        ServiceLocator.Analytics.SendEvent(LogIssue.GetWith("any event of the new run", "other"));
        rig.RunUntil(() => Waiting == 0);
        Assert.Equal(Enumerable.Range(0, 15), Numbers());
    }

    [Fact]
    public void ADamagedLineDoesNotHoldUpTheOthers()
    {
        Start();
        new TavrinAnalyticsPersistence().AddBadEvent();
        Send(2);
        rig.RunUntil(() => Waiting == 0);
        Assert.Equal([0, 1], Numbers());
        Assert.Contains("Invalid JSON", Assert.Single(rig.Errors));
        rig.ForgetErrors();
    }

    [Fact]
    public void EventsFromBeforeTheStartKeepTheirOwnContextsAndGetNoneOfAMatch()
    {
        Start();
        using var controller = new AnalyticsController();
        var counters = TransactionCtx.Instance.With("coins", 1);
        controller.SendEvent(LogIssue.GetWith("0", "test"), Harbinet.Analytics.Feature.Store, counters);
        controller.SendEvent(LogIssue.GetWith("1", "test"), Harbinet.Analytics.Feature.News, counters.With("coins", 2));
        controller.Initialize(ServiceLocator.RuzuraDeze!, null, null);
        controller.SendEvent(LogIssue.GetWith("2", "test"));
        rig.RunUntil(() => Waiting == 0);

        var contexts = Collected().Where(IsOurs).Select(line => string.Concat(line.contexts[6..])).ToArray();
        Assert.Matches("\"value\":1.*Store", contexts[0]);
        Assert.Matches("\"value\":2.*News", contexts[1]);
        Assert.Empty(contexts[2]);
    }

    [Fact]
    public void OfLinesThatNoServerTakesTheLatestAreKept()
    {
        Start();
        var queue = new AnalyticsPreferencesPersistence("other");
        for (var i = 0; i < 3000; i++)
            queue.Save($"{i}", "line");
        queue.Save("endless", new('x', 10_000_000));
        List<string> ids = [], lines = [];
        queue.Load(ids, lines);
        Assert.InRange(ids.Count, 500, 2000);
        Assert.Equal("2999", ids[^1]);
        Assert.Equal(2 * ids.Count, Preferences.Keys.Count(static key => key.StartsWith("other/events/i")));
    }

    [Fact]
    public void TheQueueKeepsItsOrderOverHolesAndAtTheEndOfTheNumbers()
    {
        Start();
        var queue = new AnalyticsPreferencesPersistence("other") { Begin = int.MaxValue - 3, End = int.MaxValue - 3 };
        List<string> ids = [], lines = [];
        foreach (var id in "abc")
            queue.Save($"{id}", "line");
        queue.Delete(["b"]);
        queue.Save("d", "line");
        queue.Load(ids, lines);
        Assert.Equal(["a", "c", "d"], ids);
        queue.Delete(ids);
        Assert.Equal((0, 0), (queue.Begin, queue.End));
    }

    void Start()
    {
        rig = new();
        rig.RunUntil(() => Waiting == 0 && Collected().Count > 0);
    }

    static bool IsOurs(FullEvent line) => line.data.Contains("\"issue_type\":\"test\"");

    static void Send(int count)
    {
        for (var i = 0; i < count; i++)
            ServiceLocator.Analytics.SendEvent(LogIssue.GetWith($"{i}", "test"));
    }

    void Answer(Func<int, WebReply?> instead) => rig.Line.Intercept = call =>
    {
        if (!call.Path.EndsWith("/events"))
            return null;
        posts.Add((Time.RealtimeSinceStartup, call.Text));
        return instead(posts.Count);
    };

    List<FullEvent> Collected() =>
        rig.Server.Run(core => core.Feature<Server.Analytics.EventCollector>().Lines()).ConvertAll(line => FullEvent.Read(line)!);

    IEnumerable<int> Numbers() => Collected().Where(IsOurs).Select(line => int.Parse(line.data.Split('"')[3]));
}
