namespace Harbinet.Foundation;

public interface IBatcher<in T>
{
    void Push(T value);
}

public interface IBatcherManager
{
    IBatcher<T> GetBatcher<T>(int maxCount, TimeSpan maxDelay, Action<List<T>>? processBatch);
}
