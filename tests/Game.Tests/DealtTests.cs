using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Harbinet.Tests.DealtTests", "Game.Tests")]
[assembly: TestCollectionOrderer("Harbinet.Tests.ByName", "Game.Tests")]

namespace Harbinet.Tests;

/// <summary>
/// The engine has one world, so one process runs one test at a time. With ZIVAZO_HAND=2/6 a process runs the second of six
/// hands, into which all test cases are dealt like cards; without it, it runs them all.
/// </summary>
public sealed class DealtTests(IMessageSink messages) : XunitTestFramework(messages)
{
    /// <summary>
    /// The trait of a test that takes as long as so many usual ones, a quarter of a second each: its hand gets fewer others.
    /// </summary>
    public const string Length = "Length";

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink messages)
        : XunitTestFrameworkExecutor(assembly, sources, messages)
    {
        protected override void RunTestCases(
            IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options) =>
            base.RunTestCases(HandOf(cases).Select(test => MainThreadTest.Of(test, DiagnosticMessageSink)), results, options);

        static IEnumerable<IXunitTestCase> HandOf(IEnumerable<IXunitTestCase> cases)
        {
            if (Environment.GetEnvironmentVariable("ZIVAZO_HAND") is not { Length: > 0 } hand)
                return cases;
            var (number, hands) = hand.Split('/') is [var first, var last]
                ? (int.Parse(first), int.Parse(last))
                : throw new FormatException($"ZIVAZO_HAND is '{hand}' and should be like '2/6'.");
            var lengths = new int[hands];
            // By name, so that the cases of one theory go to different hands.
            return [.. cases.OrderByDescending(LengthOf)
                .ThenBy(static test => test.DisplayName, StringComparer.Ordinal)
                .ThenBy(static test => test.UniqueID, StringComparer.Ordinal)
                .Where(test =>
                {
                    var shortest = Array.IndexOf(lengths, lengths.Min());
                    lengths[shortest] += LengthOf(test);
                    return shortest == number - 1;
                })];
        }

        static int LengthOf(IXunitTestCase test) => test.Traits.TryGetValue(Length, out var length) ? int.Parse(length[0]) : 1;
    }
}

/// <summary>
/// Otherwise each run would take the classes in an order of its own, and a fault that comes of the order couldn't be met again.
/// </summary>
public sealed class ByName : ITestCollectionOrderer
{
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.OrderBy(static collection => collection.DisplayName, StringComparer.Ordinal);
}
