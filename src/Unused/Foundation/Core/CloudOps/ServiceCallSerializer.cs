using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.CloudOps;

/// <summary>Sends queries to a service as JSON; how the answer is read is up to the subclass. Every failure is a rejection.</summary>
public abstract class ServiceCallSerializerBase<TRequest, TResponse, TDeserializer> : IQueryAsyncHandler<TRequest, TResponse>
    where TRequest : IQuery<TResponse>
{
    protected ServiceCallSerializerBase(
        Foundation.IJsonSerializer<TRequest> serializeRequest,
        TDeserializer deserializeResponse,
        ICallCloudService<TRequest, TResponse> callService)
    {
        ArgumentNullException.ThrowIfNull(serializeRequest);
        ArgumentNullException.ThrowIfNull(deserializeResponse);
        ArgumentNullException.ThrowIfNull(callService);
        SerializeRequest = serializeRequest;
        DeserializeResponse = deserializeResponse;
        CallService = callService;
    }

    public Foundation.IJsonSerializer<TRequest> SerializeRequest { get; }
    public TDeserializer DeserializeResponse { get; }
    public ICallCloudService<TRequest, TResponse> CallService { get; }

    public Promise<TResponse> Handle(TRequest query) =>
        Promise.Fulfilled()
            .Then(() => CallService.Call(SerializeRequest.ToJson(query)))
            .Then(answer => Read(answer, query));

    protected abstract TResponse Read(string answer, TRequest query);
}

/// <summary>Reads each answer into a new object.</summary>
public class ServiceCallSerializer<TRequest, TResponse>(
    Foundation.IJsonSerializer<TRequest> serializeRequest,
    Foundation.IJsonDeserializer<TResponse> deserializeResponse,
    ICallCloudService<TRequest, TResponse> callService)
    : ServiceCallSerializerBase<TRequest, TResponse, Foundation.IJsonDeserializer<TResponse>>(
        serializeRequest, deserializeResponse, callService)
    where TRequest : IQuery<TResponse>
{
    protected override TResponse Read(string answer, TRequest query) => DeserializeResponse.FromJson(answer);
}

/// <summary>Reads each answer over the object that the query brings along.</summary>
public class ServiceCallDeltaSerializer<TRequest, TResponse>(
    Foundation.IJsonSerializer<TRequest> serializeRequest,
    Foundation.IJsonDeltaDeserializer<TResponse> deserializeResponse,
    ICallCloudService<TRequest, TResponse> callService)
    : ServiceCallSerializerBase<TRequest, TResponse, Foundation.IJsonDeltaDeserializer<TResponse>>(
        serializeRequest, deserializeResponse, callService)
    where TRequest : IDeltaQuery<TResponse>
{
    protected override TResponse Read(string answer, TRequest query) => DeserializeResponse.FromJson(answer, query.DeltaBase);
}
