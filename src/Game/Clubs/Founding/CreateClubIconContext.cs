namespace Harbinet.Club;

/// <summary>What the club's form and the crest's editor hand to each other, so that nothing typed is lost.</summary>
public sealed class CreateClubIconContext : ISceneContext
{
    /// <summary>Which parts the crest has; below 0, any.</summary>
    public int backgroundIndex, shapeIndex, symbolIndex;

    /// <summary>The club that is changed; none for a new one.</summary>
    public ZivazoClubData? clubData;

    public string cachedDescription = "", cachedTitle = "";
    public bool cachedPublicType = true;
    public int cachedMinDivision = 1;
    public bool isEditing;
}
