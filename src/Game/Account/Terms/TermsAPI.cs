using System.Collections;
using Harbinet.Foundation;

namespace Harbinet.Account;

/// <summary>A document, and whether this device has accepted it.</summary>
public sealed class ConsentStatus
{
    public string lastModified = "", version = "", url = "";
    public bool accepted;
}

public sealed class ConsentStatusResponse
{
    public ConsentStatus privacyPolicy = new(), termsConditions = new();
}

public readonly record struct PostConsentStatusArgs(string endPoint, string languageCode, bool developmentMode);

public readonly record struct PostConsentArgs(
    string endPoint, DeviceLanguage language, string termsUrl, string privacyUrl, bool developmentMode);

/// <summary>The service that knows which device has accepted what.</summary>
public sealed class TermsAPI(Component context)
{
    /// <summary>A player shall not wait longer for a question that may not come.</summary>
    const double TimeOutSeconds = 5;

    readonly Component context = context ?? throw new InvalidOperationException("Missing Context");

    public Routine PostConsentStatus(PostConsentStatusArgs args, Action<bool, ConsentStatusResponse> callback) =>
        Post($"{args.endPoint}/consent-status", args.languageCode, [], callback);

    /// <summary>The player accepts the documents at these addresses.</summary>
    public Routine PostConsent(PostConsentArgs args, Action<bool, ConsentStatusResponse> callback) => Post(
        $"{args.endPoint}/consents", args.language.ToString(),
        [("legal.terms_conditions", args.termsUrl), ("legal.privacy_policy", args.privacyUrl)], callback);

    Routine Post(string address, string language, (string Name, string Value)[] more, Action<bool, ConsentStatusResponse> callback)
    {
        (string Name, string Value)[] fields =
            [("id", Application.DeviceId), ("game", Application.Identifier), ("lang", language), .. more];
        var form =
            string.Join('&', fields.Select(static field => $"{Uri.EscapeDataString(field.Name)}={Uri.EscapeDataString(field.Value)}"));
        return context.StartRoutine(Send(address, form, callback).Catch(error =>
        {
            Log.Exception(error, context.Name);
            callback(false, new());
        }));
    }

    static IEnumerator Send(string address, string form, Action<bool, ConsentStatusResponse> callback)
    {
        using var request = WebRequest.Post(address, form, "application/x-www-form-urlencoded");
        request.TimeOut = TimeOutSeconds;
        yield return request.Send();
        if (request.IsNetworkError)
            Log.Warning($"[TaC] Network Error: {request.Error}");
        else if (request.IsHttpError)
            Log.Warning($"[TaC] HTTP Error: {request.StatusCode} {request.Error}");
        var isAnswered = request.IsSuccess && request.Text.Length > 0;
        callback(isAnswered, isAnswered ? RecordJson.Read<ConsentStatusResponse>(request.Text) : new());
    }
}
