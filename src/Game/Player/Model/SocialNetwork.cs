namespace Zivazo;

/// <summary>The numbers are the stored values.</summary>
public enum SocialNetwork
{
    Facebook = 0,
    GooglePlus = 1,
    HarbinetID = 2,
    SignInWithApple = 3,
    FacebookLimited = 4,
}
