namespace Harbinet.DataModel.Implementation;

/// <summary>A player's ids at the social networks. An empty one is not linked.</summary>
public sealed class ExternalIds
{
    /// <summary>Facebook.</summary>
    public string? FB;

    /// <summary>Facebook's limited login.</summary>
    public string? FBL;

    /// <summary>Google Plus.</summary>
    public string? GP;

    /// <summary>Sign in with Apple.</summary>
    public string? AP;

    public override string ToString() => Part("FB", FB) + Part("GP", GP) + Part("FBL", FBL) + Part("AP", AP);

    static string Part(string key, string? id) => string.IsNullOrEmpty(id) ? "" : $"{key}: {id}";
}
