using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Support.BugReport;

/// <summary>The form of a report. It knows nothing of the service that takes it.</summary>
public sealed partial class MurvikManager : Component
{
    const string TesterKey = "testerName", TagsKey = "FeaturesTags";
    const int MostMedia = 6, SectionLength = 16_000;
    const float ToastSeconds = 2;

    /// <summary>How long before now the log is taken to be interesting.</summary>
    static readonly TimeSpan UsualWindow = TimeSpan.FromMinutes(10);

    public SceneObject formPanel = null!, logsPopUp = null!;
    public MurvikButton openFormButton = null!;
    public Canvas mainCanvas = null!;
    public InputField testerNameField = null!, reportStepsToReproduceField = null!, reportResultExpectedField = null!,
        reportActualResultField = null!, reportTitle = null!;
    public Element mediaAttachmentTemplate = null!, logsTextSectionTemplate = null!;
    public Transform mediaAttachmentsContainer = null!, logsTextParent = null!;
    public DropDown featuresTagDropdown = null!, bugSeverityDropdown = null!, logsToSendDropdown = null!;
    public MediaPicker mediaPicker = null!;
    public MediaIconConfig mediaIconConfig = null!;
    public Toggle qaTagToggle = null!;
    public FeatureTagCollapse featureTag = null!;
    public TextLabel toolVersionText = null!, changeLogsButtonText = null!, logsPanelTitleText = null!;
    public InputField kibanaStartHours = null!, kibanaEndHours = null!;

    readonly List<MediaAttachmentUI> _mediaSlots = [];
    List<string> currentFeaturesTagList = [];
    Action<Dictionary<string, string>> _submitReportMethod = static _ => { };
    Action<AttachmentData> _addAttachmentMethod = static _ => { };
    Action<int> _removeAttachmentMethod = static _ => { };
    Action _openLogsPanelMethod = static () => { };
    string _allLogsLoaded = "", _errorLogsLoaded = "";
    bool _isAllLogsLoaded;
    Routine? paging;

    /// <summary>The tool has another size.</summary>
    public event Action? OnScreenOrientationChanged;

    /// <summary>With the pixels of a canvas unit.</summary>
    public event Action<float>? OnDragAreaChanged;

    float ScaleFactor => Screen.Width / MathF.Max(1, RectTransform.Width);

    public void Serve(Action<Dictionary<string, string>> submit, Action<AttachmentData> add, Action<int> remove, Action openLogs) =>
        (_submitReportMethod, _addAttachmentMethod, _removeAttachmentMethod, _openLogsPanelMethod) = (submit, add, remove, openLogs);

    public void ShowQAButton() => mainCanvas.SceneObject.SetActive(true);

    public void HideQAButton() => mainCanvas.SceneObject.SetActive(false);

    public void SetCanvasSortingOrder(int order) => mainCanvas.SortingOrder = order;

    public void OpenFormPanel()
    {
        var now = ServiceLocator.NowProvider.LocalNow;
        kibanaStartHours.Text = now.Subtract(UsualWindow).ToString("HH:mm", CultureInfo.InvariantCulture);
        kibanaEndHours.Text = now.ToString("HH:mm", CultureInfo.InvariantCulture);
        openFormButton.SceneObject.SetActive(false);
        formPanel.SetActive(true);
    }

    public void CloseFormPanel()
    {
        openFormButton.SceneObject.SetActive(true);
        formPanel.SetActive(false);
    }

    public void ScreenOrientationChanged()
    {
        DragAreaChanged();
        OnScreenOrientationChanged?.Invoke();
    }

    public void DragAreaChanged() => OnDragAreaChanged?.Invoke(ScaleFactor);

    public void OnTesterNameChanged(string name) => Preferences.SetString(TesterKey, name);

    public void SubmitReport()
    {
        if (featureTag.CheckIfShouldAddCustomTag())
        {
            AddFeatureTag(featureTag.CustomTagInputField.Text.Replace("[", "").Replace("]", "").ToUpperInvariant());
            featureTag.CustomTagInputField.Text = "";
            featureTag.CheckIfShouldCollapse();
        }

        var (from, to) = Window(kibanaStartHours.Text, kibanaEndHours.Text, ServiceLocator.NowProvider.LocalNow);
        _submitReportMethod(new()
        {
            ["testerName"] = testerNameField.Text,
            ["stepsToReproduce"] = reportStepsToReproduceField.Text,
            ["resultExpected"] = reportResultExpectedField.Text,
            ["actualResult"] = reportActualResultField.Text,
            ["bugSeverity"] = bugSeverityDropdown.Text,
            ["reportTitle"] = $"{(qaTagToggle.IsOn ? "[QA]" : "")}{featuresTagDropdown.Text} {reportTitle.Text}",
            ["logsToSend"] = logsToSendDropdown.Text,
            ["kibanaStartTime"] = from.ToString("yyyy-MM-dd'T'HH:mm", CultureInfo.InvariantCulture),
            ["kibanaEndTime"] = to.ToString("yyyy-MM-dd'T'HH:mm", CultureInfo.InvariantCulture),
        });
    }

    /// <summary>The latest time in which the device's clock has shown both, in universal time.</summary>
    public static (DateTime From, DateTime To) Window(string start, string end, DateTime now)
    {
        var to = now.Date + Parse(end);
        if (to > now.AddMinutes(1))
            to = to.AddDays(-1);
        var from = to.Date + Parse(start);
        if (from > to)
            from = from.AddDays(-1);
        return (DateTime.SpecifyKind(from, DateTimeKind.Local).ToUniversalTime(),
            DateTime.SpecifyKind(to, DateTimeKind.Local).ToUniversalTime());

        static TimeSpan Parse(string text) => TimeSpan.ParseExact(text, @"hh\:mm", CultureInfo.InvariantCulture);
    }

    public void LoadFeatureTagOptions(List<string> tags) => LoadFeatureTagOptions(tags, "");

    public void AddFeatureTag(string tag) => LoadFeatureTagOptions([.. currentFeaturesTagList, tag], $"[{tag}]");

    public void AddFeatureTags(List<string> tags) => tags.ForEach(AddFeatureTag);

    public void ClearForm()
    {
        ClearStepsToReproduceField();
        ClearResultExpectedField();
        ClearActualResultField();
        ClearTitleField();
        ClearMedia();
        ClearToggle();
        ClearFeaturesTagList();
        ClearBugSeverity();
    }

    public void ClearNameField() => testerNameField.Text = "";

    public void ClearTitleField() => reportTitle.Text = "";

    public void ClearStepsToReproduceField() => reportStepsToReproduceField.Text = "";

    public void ClearResultExpectedField() => reportResultExpectedField.Text = "";

    public void ClearActualResultField() => reportActualResultField.Text = "";

    public void ClearToggle() => qaTagToggle.IsOn = false;

    public void ClearFeaturesTagList() => featuresTagDropdown.SetValueWithoutNotify(0);

    public void ClearBugSeverity() => bugSeverityDropdown.SetValueWithoutNotify(0);

    protected override void OnStart()
    {
        testerNameField.Text = Preferences.GetString(TesterKey);
        ScreenOrientationChanged();
    }

    void LoadFeatureTagOptions(List<string> tags, string chosen)
    {
        currentFeaturesTagList = [.. tags.Distinct().Order()];
        List<string> options = [.. currentFeaturesTagList.Select(static tag => $"[{tag}]"), FeatureTagCollapse.Custom];
        featuresTagDropdown.SetOptions(options, Math.Max(0, options.IndexOf(chosen)));
        Preferences.SetString(TagsKey, RecordJson.Write(new JsonListWrapper<string> { list = currentFeaturesTagList }));
    }
}
