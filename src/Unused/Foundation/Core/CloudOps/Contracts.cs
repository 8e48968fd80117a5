using Harbinet.Foundation.Async;

namespace Harbinet.Foundation
{
    public interface IJsonSerializer<in T>
    {
        string ToJson(T obj);
    }

    public interface IJsonDeserializer<out T>
    {
        T FromJson(string json);
    }

    /// <summary>Writes the fields that the JSON has over those of an object.</summary>
    public interface IJsonDeltaDeserializer<T>
    {
        T FromJson(string json, T into);
    }

    public interface IQueryHandler<in TQuery, out TResult> where TQuery : IQuery<TResult>
    {
        TResult Handle(TQuery query);
    }

    public interface ICommandHandler<in TCommand>
    {
        void Handle(TCommand command);
    }

    public interface IQueryHandlerResolver
    {
        IQueryHandler<TRequest, TResponse> Get<TRequest, TResponse>() where TRequest : IQuery<TResponse>;
    }
}

namespace Harbinet.Foundation.Async
{
    public interface IQueryAsyncHandler<in TQuery, TResult> where TQuery : IQuery<TResult>
    {
        Promise<TResult> Handle(TQuery query);
    }

    public interface ICommandAsyncHandler<in TCommand>
    {
        Promise Handle(TCommand command);
    }
}

namespace Harbinet.CloudOps
{
    // The serializers under their former names, for implementations that still use them.
    public interface IJsonSerializer<in T> : Foundation.IJsonSerializer<T>;

    public interface IJsonDeserializer<out T> : Foundation.IJsonDeserializer<T>;

    public interface IJsonDeltaDeserializer<T> : Foundation.IJsonDeltaDeserializer<T>;

    /// <summary>Sends a request's text to the service and brings back the text of the answer.</summary>
    public interface ICallCloudService<TRequest, TResponse> where TRequest : Foundation.IQuery<TResponse>
    {
        Promise<string> Call(string serializedRequest);
    }
}
