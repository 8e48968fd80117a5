using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Zivazo;

/// <summary>Writes each query and its result into the log.</summary>
public sealed class LogAsyncQueryHandler<TQuery, TResult>(IQueryAsyncHandler<TQuery, TResult> handler, ILogger log)
    : IQueryAsyncHandler<TQuery, TResult>
    where TQuery : IQuery<TResult>
{
    public Promise<TResult> Handle(TQuery query)
    {
        log.Info("begin {0}", query);
        return handler.Handle(query).Then(result =>
        {
            log.Info("end {0}", result);
            return result;
        });
    }
}
