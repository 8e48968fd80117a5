using System.Collections;

namespace Harbinet.FoundationEngine;

/// <summary>Knows the player's country: looked up by the address of the device at each start, or taken from its language.</summary>
public sealed class CountryHelper : Component
{
    const string UserCountry = "UserCountry";

    /// <summary>
    /// A service that answers "?self" with fields like "1;FR;FRA;France". Without one, the device's language decides.
    /// </summary>
    public string lookUpAddress = "";

    /// <summary>Seconds that the service has for its answer.</summary>
    public double timeOut = 15;

    /// <summary>Two letters.</summary>
    public static string GetCountry() => Preferences.GetString(UserCountry) is { Length: > 0 } known ? known : GetLocale_FromLang();

    public static string GetLocale_FromLang() => LanguageTable.Of(Application.Language).Country;

    protected override void OnStart() => GetLocale();

    void GetLocale() => StartRoutine(GetLocale_Free(country =>
        Preferences.SetString(UserCountry, country.Length > 0 ? country : GetLocale_FromLang())));

    IEnumerator GetLocale_Free(Action<string> onAnswer)
    {
        if (lookUpAddress.Length == 0)
        {
            onAnswer("");
            yield break;
        }

        using var request = WebRequest.Get(lookUpAddress + "?self");
        request.TimeOut = timeOut;
        yield return request.Send();
        var country = "";
        if (request.IsSuccess && request.Text.Split(';') is ["1", { Length: 2 } code, ..])
        {
            country = code;
            Log.Info("Country found : " + country);
        }

        onAnswer(country);
    }
}
