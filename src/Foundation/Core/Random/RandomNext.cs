namespace Harbinet.Foundation;

/// <summary>Draws a number from 0 up to, but not including, <paramref name="maxValue"/>.</summary>
public delegate int RandomNext(int maxValue);
