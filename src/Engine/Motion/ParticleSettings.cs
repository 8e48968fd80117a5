using System.Numerics;

namespace Harbinet.Engine;

/// <summary>A number drawn anew for each particle.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public float Pick() => Min + (Max - Min) * Chance.Shared.NextSingle();

    public static implicit operator Spread(float value) => new(value, value);

    public static implicit operator Spread((float Min, float Max) range) => new(range.Min, range.Max);
}

/// <summary>So many particles at once, at a time of each round.</summary>
public readonly record struct ParticleBurst(float Time, int Count);

public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Size;
    public float Rotation;
    public float Spin;
    public Color StartColor;
    public float Lifetime;
    public float Age;
}

/// <summary>The line that each particle draws behind it.</summary>
public sealed class ParticleTrails
{
    public bool Enabled { get; set; }

    /// <summary>Seconds for which a point of the line stays.</summary>
    public float Lifetime { get; set; } = 0.3f;

    /// <summary>In shares of the particle's size.</summary>
    public float Width { get; set; } = 0.5f;

    public Gradient ColorOverLifetime { get; set; } = Gradient.White;
}
