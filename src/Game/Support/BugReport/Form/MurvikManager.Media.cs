using System.Collections;

namespace Harbinet.Support.BugReport;

// The files that go with a report, and the log that may.
public sealed partial class MurvikManager
{
    public void OpenMediaPicker() => StartRoutine(PickMedia());

    public void AddMediaAttachment(AttachmentType attachmentType)
    {
        var icon = attachmentType switch
        {
            AttachmentType.Image => mediaIconConfig.imageIcon,
            AttachmentType.Video => mediaIconConfig.videoIcon,
            _ => throw new ArgumentOutOfRangeException(nameof(attachmentType)),
        };
        var slot = mediaAttachmentTemplate(mediaAttachmentsContainer).GetComponent<MediaAttachmentUI>()!;
        slot.AssignMediaIndex(_mediaSlots.Count);
        slot.AssingMediaIcon(icon);
        slot.AssignDeleteButtonFunction(RemoveMediaAttachment);
        _mediaSlots.Add(slot);
    }

    public void RemoveMediaAttachment(int index)
    {
        Destroy(_mediaSlots[index].SceneObject);
        _mediaSlots.RemoveAt(index);
        _removeAttachmentMethod(index);
        for (var i = 0; i < _mediaSlots.Count; i++)
            _mediaSlots[i].AssignMediaIndex(i);
    }

    public void ClearMedia()
    {
        mediaAttachmentsContainer.Clear();
        _mediaSlots.Clear();
    }

    public void OpenLogsPanel()
    {
        _openLogsPanelMethod();
        logsPopUp.SetActive(true);
    }

    public void CloseLogsPanel() => logsPopUp.SetActive(false);

    public void LoadLogs(Queue<LogMessage> all, Queue<LogMessage> errors)
    {
        (_allLogsLoaded, _errorLogsLoaded, _isAllLogsLoaded) = (MurvikSink.TextOf(all), MurvikSink.TextOf(errors), true);
        Page();
    }

    public void ChangeLogsViewed()
    {
        _isAllLogsLoaded = !_isAllLogsLoaded;
        Page();
    }

    void Page()
    {
        if (paging is not null)
            StopRoutine(paging);
        paging = StartRoutine(ShowLog());
    }

    /// <summary>In pieces, so that no text has to hold it all.</summary>
    IEnumerator ShowLog()
    {
        (logsPanelTitleText.Text, changeLogsButtonText.Text) = _isAllLogsLoaded ? ("All Logs", "ERROR") : ("Error Logs", "ALL");
        logsTextParent.Clear();
        for (var left = _isAllLogsLoaded ? _allLogsLoaded : _errorLogsLoaded; left.Length > 0;)
        {
            var length = Math.Min(SectionLength, left.Length);
            logsTextSectionTemplate(logsTextParent).GetComponent<TextLabel>()!.Text = left[..length];
            left = left[length..];
            yield return new WaitForSeconds(0.1);
        }
    }

    IEnumerator PickMedia()
    {
        if (_mediaSlots.Count >= MostMedia)
        {
            ToastSender.SendToast("Media limit reached!", ToastSeconds);
            yield break;
        }

        while (!mediaPicker.MediaSelectionCompleted)
            yield return null;
        mediaPicker.PickImageOrVideo();
        yield return new WaitUntil(() => mediaPicker.MediaSelectionCompleted);
        foreach (var file in mediaPicker.FilesData ?? [])
            _addAttachmentMethod(file);
    }
}
