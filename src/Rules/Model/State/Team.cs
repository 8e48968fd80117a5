namespace Harbinet.Zivazo.Core.DataModel;

public sealed class Team
{
    public Team() { }

    public Team(int id) => Id = id;

    public int Id { get; set; }

    /// <summary>The team holds, or has shown, the King and Queen of trump.</summary>
    public bool gotRezivazo { get; set; }

    /// <summary>How many such pairs the team has shown in an all-trump contract, where every suit can give one.</summary>
    public int countRezivazo { get; set; }

    public override string ToString() => $"[Team: Id={Id}]";
}
