using System.Net;
using System.Net.Sockets;
using WebRequest = Harbinet.Engine.WebRequest;

namespace Harbinet.Tests;

/// <summary>The ways of many pictures into the game, from a server that answers when the test wants it.</summary>
public sealed class PhotographsTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly List<string> asked = [];
    readonly Dictionary<string, TaskCompletionSource<WebRequest.Reply>> answers = [];
    readonly List<CancellationToken> ends = [];

    public PhotographsTests() => WebRequest.OwnServer = (question, cancel) =>
    {
        asked.Add(question.Target);
        ends.Add(cancel);
        return (answers[question.Target] = new()).Task;
    };

    public void Dispose()
    {
        WebRequest.OwnServer = null;
        stage.Dispose();
    }

    [Fact]
    public void AFewComeAtATimeAndWhatIsAskedForLastComesNext()
    {
        var coming = Ask("/1", "/2", "/3", "/4", "/5", "/6");
        stage.Step();
        coming = [.. coming, .. Ask("/popup")];
        stage.Step();
        Assert.Equal(["/1", "/2", "/3", "/4"], asked);
        for (var next = 0; next < coming.Length; next++)
        {
            Answer(asked[next]);
            WaitUntil(() => asked.Count == Math.Min(next + 5, coming.Length));
        }

        Assert.Equal(["/1", "/2", "/3", "/4", "/popup", "/5", "/6"], asked);
        WaitUntil(() => Array.TrueForAll(coming, static it => it.IsCompletedSuccessfully));
    }

    /// <summary>A host's offers and players' portraits may lie on one that is gone.</summary>
    [Fact]
    public void AWebSiteThatDoesntAnswerKeepsNoPictureOfTheServersAway()
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        Ask([.. Enumerable.Range(0, 12).Select(it => $"http://{silent.LocalEndpoint}/{it}")]);
        Ask("/news");
        stage.Step();
        Assert.Equal(["/news"], asked);
    }

    [Fact]
    public void PicturesThatHaveStalledMakeWay()
    {
        var stalled = Ask("/1", "/2", "/3", "/4");
        Ask("/5");
        World.Run(19);
        Assert.Equal(4, asked.Count);
        World.Run(2);
        Assert.Equal("/5", asked[^1]);
        Assert.All(stalled, static it => Assert.IsType<IOException>(it.Exception?.InnerException));
    }

    [Fact]
    public void ANewStartWaitsForNoneOfTheFormerPicturesAndShowsNone()
    {
        var former = Ask("/1", "/2", "/3", "/4", "/5");
        stage.Step();
        Answer("/1");
        World.Abandon();
        Assert.All(ends, static it => Assert.True(it.IsCancellationRequested));
        var coming = Ask("/new");
        stage.Step();
        Answer("/new");
        WaitUntil(() => coming[0].IsCompletedSuccessfully);
        Assert.All(former, static it => Assert.False(it.IsCompleted));
        Assert.Equal(["/1", "/2", "/3", "/4", "/new"], asked);
    }

    static Task<Texture>[] Ask(params string[] addresses) => Array.ConvertAll(addresses, Fetch);

    static async Task<Texture> Fetch(string address)
    {
        using var request = WebRequest.Get(address);
        return await Photographs.Fetch(request);
    }

    void WaitUntil(Func<bool> isSo)
    {
        for (var steps = 0; !isSo(); steps++)
        {
            Assert.True(steps < 100, $"Asked for {string.Join(", ", asked)} only.");
            BesideFrames.Finish();
            stage.Step();
        }
    }

    void Answer(string address) =>
        answers[address].SetResult(new(200, Texture.Blank(1, 1).ToPng(), new Dictionary<string, string>()));
}
