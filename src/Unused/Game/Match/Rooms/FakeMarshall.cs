namespace ZivazoV2.FakeImpl;

/// <summary>Stands in a scene where a table would be.</summary>
public sealed class FakeMarshall : Component;
