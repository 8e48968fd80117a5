namespace Harbinet.Backend;

/// <summary>Lets a scene editor fill a field with a component of the same object.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class GetComponentAttribute : Attribute;
