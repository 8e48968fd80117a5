using System.Globalization;
using Harbinet.Foundation.Async;

namespace Harbinet.Support;

/// <summary>The help desk as the rest of the game sees it.</summary>
public interface IHelpDesk
{
    void Configure(HelpDeskDynamicConfig config);

    /// <summary>Does nothing: whoever wants the help desk navigates there.</summary>
    void Open(OpenArgs args);
}

public readonly record struct OpenArgs;

/// <summary>The service behind it.</summary>
public interface IHelpDeskAPI
{
    Promise<StatusResponse> Status();

    /// <param name="url">Nothing for the first page.</param>
    Promise<GetMessagesResponse> GetMessages(string? url);

    Promise<MessageData> PostMessage(string? message, string? appv, MessageAttachment[]? attachments);
}

/// <summary>Stores a picture and answers its address.</summary>
public interface IAttachmentUploader
{
    Promise<string?> Upload(AttachmentInfo info);
}

/// <summary>Lets the player choose a picture. No bytes: the player has chosen none.</summary>
public interface IImagePickerPlugin
{
    Promise<byte[]?> GetImage();
}

public sealed class AttachmentInfo
{
    /// <summary>The bytes of the player's file as they are.</summary>
    public byte[] Data { get; set; } = [];
}

/// <summary>A way out of the help desk.</summary>
public enum ExternalNavigation { Open = 0, Close = 1, Tutorial = 2 }

/// <summary>Translates the phrases of the help desk's own labels.</summary>
public class HelpDeskLocalization
{
    public string? this[string phrase] => Localize(phrase);

    public virtual string? Localize(string phrase) => null;
}

/// <summary>What the screen gives the help desk when it opens.</summary>
public struct HelpDeskDynamicConfig
{
    public string? UserId { get; set; }
    public Action<ExternalNavigation>? ExternalNavigation { get; set; }
    public Action<string>? LinkNavigation { get; set; }
    public IAttachmentUploader? AttachmentUploader { get; set; }
    public IImagePickerPlugin? ImagePicker { get; set; }
    public Faqs? LocalizedFaq { get; set; }
    public HelpDeskLocalization? Localization { get; set; }
    public Element? HeaderTemplate { get; set; }
    public Element? ConversationStatusTemplate { get; set; }
    public Element? FaqDetailTemplate { get; set; }
    public Element? AccountDeletionFaqDetailTemplate { get; set; }
    public Element? FaqSectionFooterTemplate { get; set; }

    /// <summary>Takes the service's place.</summary>
    public IHelpDeskAPI? FakeHelpDeskAPI { get; set; }

    public string? AppVersion { get; set; }
    public CultureInfo? UserCulture { get; set; }
}
