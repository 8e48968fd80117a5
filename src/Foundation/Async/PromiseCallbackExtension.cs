namespace Harbinet.Foundation.Async;

/// <summary>Chaining blocks that have no use for the value or the exception.</summary>
public static class PromiseCallbackExtension
{
    public static Promise Then<T>(this Promise<T> source, Action block) => source.Then(_ => block());

    public static Promise<T2> Then<T, T2>(this Promise<T> source, Func<T2> block) => source.Then(_ => block());

    public static Promise Then<T>(this Promise<T> source, Func<Promise> block) => source.Then(_ => block());

    public static Promise<T2> Then<T, T2>(this Promise<T> source, Func<Promise<T2>> block) => source.Then(_ => block());

    public static Promise Catch<T>(this Promise<T> source, Action block) => source.Catch(_ => block());

    public static Promise<T> Catch<T>(this Promise<T> source, Func<T> block) => source.Catch(_ => block());

    public static Promise Catch<T>(this Promise<T> source, Func<Promise> block) => source.Catch(_ => block());

    public static Promise<T> Catch<T>(this Promise<T> source, Func<Promise<T>> block) => source.Catch(_ => block());

    /// <summary>
    /// Runs the block after either outcome and hands that outcome on. A block that throws after a value runs
    /// once more, for the rejection that it caused itself.
    /// </summary>
    public static Promise<T> Finally<T>(this Promise<T> source, Action finallyBlock) =>
        source
            .Then(value =>
            {
                finallyBlock();
                return value;
            })
            .Catch(error =>
            {
                finallyBlock();
                return Promise<T>.Rejected(error);
            });

    public static Promise Finally(this Promise source, Action finallyBlock) =>
        source
            .Then(value =>
            {
                finallyBlock();
                return value;
            })
            .Catch(error =>
            {
                finallyBlock();
                return Promise.Rejected(error);
            });
}
