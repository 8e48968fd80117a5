using System.Reflection;
using Harbinet.Engine;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Harbinet.Tests;

/// <summary>
/// Runs a test on the game's main thread. Otherwise what the test begins belongs to the test runner, which waits at its end until all of
/// that is over; but the game goes on only in frames, and then no more are coming.
/// </summary>
sealed class MainThreadTest : XunitTestCase
{
    readonly IXunitTestCase? found;

    [Obsolete("The test runner makes one without anything before it reads it.")]
    public MainThreadTest()
    {
    }

    MainThreadTest(IXunitTestCase test, IMessageSink messages)
        : base(messages, TestMethodDisplay.ClassAndMethod, TestMethodDisplayOptions.None, test.TestMethod, test.TestMethodArguments) =>
        found = test;

    /// <summary>A test that awaits something itself stays with the runner.</summary>
    public static IXunitTestCase Of(IXunitTestCase test, IMessageSink messages) =>
        test.GetType() == typeof(XunitTestCase) && test.Method.ReturnType.Name == typeof(void).FullName
            ? new MainThreadTest(test, messages)
            : test;

    public override Task<RunSummary> RunAsync(
        IMessageSink messages, IMessageBus bus, object[] constructorArguments, ExceptionAggregator errors,
        CancellationTokenSource cancel) =>
        new CaseRunner(this, DisplayName, SkipReason, constructorArguments, TestMethodArguments, bus, errors, cancel).RunAsync();

    /// <summary>
    /// By this the runner knows whose result it gets. Made anew, it would differ where a whole number stands for a fraction.
    /// </summary>
    protected override string GetUniqueID() => found?.UniqueID ?? base.GetUniqueID();

    sealed class CaseRunner(IXunitTestCase test, string name, string skipReason, object[] constructorArguments, object[] arguments,
        IMessageBus bus, ExceptionAggregator errors, CancellationTokenSource cancel)
        : XunitTestCaseRunner(test, name, skipReason, constructorArguments, arguments, bus, errors, cancel)
    {
        protected override XunitTestRunner CreateTestRunner(
            ITest test, IMessageBus bus, Type type, object[] constructorArguments, MethodInfo method,
            object[] arguments, string skipReason, IReadOnlyList<BeforeAfterTestAttribute> around, ExceptionAggregator errors,
            CancellationTokenSource cancel) =>
            new Runner(test, bus, type, constructorArguments, method, arguments, skipReason, around, errors, cancel);
    }

    sealed class Runner(ITest test, IMessageBus bus, Type type, object[] constructorArguments, MethodInfo method, object[] arguments,
        string skipReason, IReadOnlyList<BeforeAfterTestAttribute> around, ExceptionAggregator errors, CancellationTokenSource cancel)
        : XunitTestRunner(test, bus, type, constructorArguments, method, arguments, skipReason, around, errors, cancel)
    {
        protected override Task<decimal> InvokeTestMethodAsync(ExceptionAggregator errors) =>
            new Invoker(Test, MessageBus, TestClass, ConstructorArguments, TestMethod, TestMethodArguments, BeforeAfterAttributes, errors,
                CancellationTokenSource).RunAsync();
    }

    sealed class Invoker(ITest test, IMessageBus bus, Type type, object[] constructorArguments, MethodInfo method, object[] arguments,
        IReadOnlyList<BeforeAfterTestAttribute> around, ExceptionAggregator errors, CancellationTokenSource cancel)
        : XunitTestInvoker(test, bus, type, constructorArguments, method, arguments, around, errors, cancel)
    {
        protected override object CallTestMethod(object instance)
        {
            MainThread.Claim();
            return base.CallTestMethod(instance);
        }
    }
}
