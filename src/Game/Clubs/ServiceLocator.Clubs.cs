namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static Harbinet.Social.ClubManager ClubManager => Kept<Harbinet.Social.ClubManager>();
}
