using System.Text.Json;
using Harbinet.CloudOps;
using Harbinet.Foundation.Async;

namespace Harbinet.Tests;

public class ServiceCallTests : QueuedRunnerTests
{
    [Fact]
    public void DeltaAnswerUpdatesTheObjectOfTheQuery()
    {
        var coins = new Dictionary<string, int> { ["coins"] = 5, ["gems"] = 1 };
        var service = new Service("""{"coins":8}""");
        var answer = new ServiceCallDeltaSerializer<Query, Dictionary<string, int>>(service, service, service)
            .Handle(new Query { DeltaBase = coins });
        Tick();
        Assert.Same(coins, answer.Result());
        Assert.Equal([8, 1], coins.Values);
    }

    [Fact]
    public void FailuresBecomeRejections()
    {
        var service = new Service(null);
        var serializer = new ServiceCallDeltaSerializer<Query, Dictionary<string, int>>(service, service, service);
        Outcome(serializer.Handle(new Query()), "call");
        Outcome(serializer.Handle(null!), "query");
        Tick();
        AssertSeen("call offline", "query no query");
    }

    sealed class Query : IDeltaQuery<Dictionary<string, int>>
    {
        public Dictionary<string, int> DeltaBase { get; set; } = [];
    }

    sealed class Service(string? answer) :
        Harbinet.Foundation.IJsonSerializer<Query>,
        Harbinet.Foundation.IJsonDeltaDeserializer<Dictionary<string, int>>,
        ICallCloudService<Query, Dictionary<string, int>>
    {
        public string ToJson(Query obj) => obj == null ? throw new IOException("no query") : "{}";

        public Dictionary<string, int> FromJson(string json, Dictionary<string, int> into)
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, int>>(json)!)
                into[key] = value;
            return into;
        }

        public Promise<string> Call(string serializedRequest) =>
            answer != null ? Promise.FulfilledWith(answer) : Promise<string>.Rejected(new IOException("offline"));
    }
}
