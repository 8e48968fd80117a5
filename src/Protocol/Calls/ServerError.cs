namespace Zivazo;

/// <summary>The error part of an answer. Only a fatal one with an id fails the call.</summary>
public sealed class ServerError
{
    public string id = "";
    public string message = "";
    public bool isFatal;
    public bool sendToFirebase;
    public bool showToast;
    public string toastLocalizationErrorKey = "";
    public string[] toastLocalizationErrorParams = [];

    public ServerError() { }

    /// <summary>A fatal error that is reported and shown.</summary>
    public ServerError(string id, string message)
    {
        (this.id, this.message) = (id, message);
        isFatal = sendToFirebase = showToast = true;
        toastLocalizationErrorKey = "RequestError";
    }

    public string ID => id;
    public string Message => message;
    public bool IsFatal => isFatal;
    public bool SendToCloud => sendToFirebase;
    public string ToastLocalizationKey => toastLocalizationErrorKey;
    public string[] ToastLocalizationParams => toastLocalizationErrorParams;
    public bool HasToast => showToast && !string.IsNullOrEmpty(toastLocalizationErrorKey);

    public override string ToString() => $"{(isFatal ? "" : "Non ")}Fatal. Type: {id}, message: {message}";
}
