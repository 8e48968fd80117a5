namespace Harbinet.Backend;

/// <summary>Lets a scene editor offer only objects of an interface for a field. The running game takes no notice.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ImplementsAttribute : Attribute
{
    public ImplementsAttribute(Type interfaceType)
    {
        ArgumentNullException.ThrowIfNull(interfaceType);
        InterfaceType = interfaceType.IsInterface ? interfaceType : throw new ArgumentException("interfaceType must be an interface type");
    }

    public Type InterfaceType { get; }
}
