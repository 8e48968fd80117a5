namespace Harbinet.Foundation
{
    /// <summary>A request that is answered with a <typeparamref name="TResult"/>.</summary>
    public interface IQuery<TResult>;
}

namespace Harbinet.CloudOps
{
    /// <summary>A request whose answer holds only what has changed since <see cref="DeltaBase"/>.</summary>
    public interface IDeltaQuery<T> : Foundation.IQuery<T>
    {
        T DeltaBase { get; set; }
    }
}
