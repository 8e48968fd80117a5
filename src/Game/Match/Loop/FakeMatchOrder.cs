namespace ZivazoV2;

/// <summary>How a computer player looks to the others.</summary>
public sealed class FakeProfile
{
    public string name = "";
    public int level = 1;
    public int division = 1;
    public int grade;
    public Texture? pic;
}

/// <summary>The computer players of a match on this device, from seat 1 on.</summary>
public sealed class FakeMatchOrder : List<FakeProfile>;
