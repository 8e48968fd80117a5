using System.Reflection;
using System.Runtime.CompilerServices;

namespace Harbinet.Foundation.TypeRegistry;

/// <summary>Declares, for a whole assembly, which class implements a contract.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public class RegisterAttribute : Attribute
{
    public RegisterAttribute(Type contract, Type implementation)
    {
        ArgumentNullException.ThrowIfNull(contract);
        ArgumentNullException.ThrowIfNull(implementation);
        Contract = contract;
        Implementation = implementation;
    }

    public Type Contract { get; }
    public Type Implementation { get; }
}

/// <summary>Finds the implementation of a contract that some assembly has declared.</summary>
public static class Registry
{
    static readonly Dictionary<Type, Type> Cache = [];
    static readonly HashSet<Assembly> RegisteredAssemblies = [];

    /// <summary>Reads the assembly's declarations, once; false when that was done before.</summary>
    public static bool RegisterAssembly(Assembly assembly)
    {
        if (!RegisteredAssemblies.Add(assembly))
            return false;

        foreach (var declaration in assembly.GetCustomAttributes<RegisterAttribute>())
        {
            if (!Cache.TryAdd(declaration.Contract, declaration.Implementation))
                throw new InvalidOperationException(
                    $"Already registered {declaration.Contract} with {Cache[declaration.Contract]} "
                    + $"when trying to register {declaration.Implementation} from {assembly}");
        }
        return true;
    }

    /// <summary>The implementation, or nothing when neither a registered assembly nor the caller's declares one.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static Type? Get(Type contract)
    {
        if (!Cache.ContainsKey(contract))
            RegisterAssembly(Assembly.GetCallingAssembly());
        return Cache.GetValueOrDefault(contract);
    }
}
