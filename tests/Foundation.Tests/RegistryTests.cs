using System.Reflection;
using System.Reflection.Emit;
using Harbinet.Foundation.TypeRegistry;

[assembly: Register(typeof(Harbinet.Tests.RegistryTests.IShape), typeof(Harbinet.Tests.RegistryTests.Circle))]

namespace Harbinet.Tests;

public class RegistryTests
{
    internal interface IShape;
    internal sealed class Circle : IShape;

    [Fact]
    public void FindsWhatTheCallersAssemblyDeclares()
    {
        Assert.Null(Registry.Get(typeof(IDisposable)));
        Assert.Equal(typeof(Circle), Registry.Get(typeof(IShape)));
        Assert.False(Registry.RegisterAssembly(typeof(RegistryTests).Assembly));
    }

    [Fact]
    public void RefusesASecondImplementation()
    {
        Registry.RegisterAssembly(typeof(RegistryTests).Assembly);
        var declare = typeof(RegisterAttribute).GetConstructors().Single();
        var other = AssemblyBuilder.DefineDynamicAssembly(new AssemblyName("Other"), AssemblyBuilderAccess.Run,
            [new CustomAttributeBuilder(declare, [typeof(IShape), typeof(string)])]);

        var error = Assert.Throws<InvalidOperationException>(() => Registry.RegisterAssembly(other));
        Assert.Equal(
            $"Already registered {typeof(IShape)} with {typeof(Circle)} when trying to register System.String from {other}", error.Message);
        Assert.Equal(typeof(Circle), Registry.Get(typeof(IShape)));
    }
}
