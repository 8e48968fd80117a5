namespace Zivazo;

/// <summary>A pair that scene data can hold.</summary>
public record struct SerializableTuple<T1, T2>(T1 item1, T2 item2);
