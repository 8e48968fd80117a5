/*
 * Holds the components behind the groups tab, each of which gathers a choice on the device and
 * sends it when its button is pressed. Segments are read from the fields at that moment. Audiences
 * live in a list that the rows keep up to date through their edit event, and the experiment's
 * group follows the toggles and a free text field. After a success the audiences reload the
 * store's containers, a new experiment group leads to a restart, and segments just report that
 * they are done.
 */
using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Support;

/// <summary>Puts the developer into segments of one feature.</summary>
public sealed class ChangeSegmentation : Component
{
    /// <summary>
    /// Offered after the time tables; a name that is already in the list isn't added twice.
    /// </summary>
    static readonly string[] OtherFeatures = ["plinko", "safe", "lucky_wheel", "club_war", "coins_fever"];

    public InputField userValueSegmentText = null!, averageBetSegmentText = null!, tokensSpentSegmentText = null!,
        averageGamesSegmentText = null!, coinsSpentSegmentText = null!, tokensSpentText = null!, coinsSpentText = null!,
        averageBetSegmentCoinsText = null!;
    public DropDown featureDropDown = null!;

    /// <summary>The time tables of the moment, and the features with segments.</summary>
    static string[] Features =>
    [
        .. ServiceLocator.TimeTableDataModel.GetTimeTables(ServiceLocator.NowProvider.UtcNow)
            .Where(static table => table.GameMode == GameMode.Zivazo)
            .Select(static table => $"tableTimed_{table.ShortCode}".Replace("ZIV_", "TABLE_", StringComparison.Ordinal))
            .Concat(OtherFeatures).Distinct(),
    ];

    (string Property, InputField Field)[] Fields =>
    [
        ("userValueSegment", userValueSegmentText), ("averageBetSegment", averageBetSegmentText),
        ("tokensSpentSegment", tokensSpentSegmentText), ("averageGamesSegment", averageGamesSegmentText),
        ("coinsSpentSegment", coinsSpentSegmentText), ("avgDailyTokensSpent", tokensSpentText),
        ("avgDailyCoinsSpent", coinsSpentText), ("averageBetSegmentCoins", averageBetSegmentCoinsText),
    ];

    public void OnButtonClick() => SetSegmentation().Forget();

    /// <summary>
    /// A Zivazo time table with the short code ZIV_9 appears as "tableTimed_TABLE_9", followed by
    /// the fixed names.
    /// </summary>
    protected override void OnStart() => featureDropDown.SetOptions(Features);

    async Task SetSegmentation()
    {
        // A place outside the list gives an empty feature name instead of an exception.
        var request = new SegmentationRequest { feature = Features.ElementAtOrDefault(featureDropDown.Value) ?? "" };
        // Empty fields are skipped, so their properties are missing from the request rather than
        // sent as 0.
        foreach (var (property, field) in Fields.Where(static entry => entry.Field.Text != ""))
        {
            // One unreadable field stops the whole request, even if earlier fields were fine. The
            // message names the property, not the hint shown in the field.
            if (!int.TryParse(field.Text, NumberStyles.Integer, CultureInfo.CurrentCulture, out var value))
            {
                Developers.Tell($"{property} is no whole number");
                return;
            }

            request.segmentationProperties[property] = value;
        }

        if (await Developers.Call("Debug_SetSegmentation", request))
            Developers.Tell("Done");
    }
}

/// <summary>The audiences that the developer belongs to. The store sells by them.</summary>
public sealed class TestAudiences : Component
{
    public Transform audiencesContainer = null!;

    /// <summary>
    /// What the next SetAudience sends. A new row enters it when its edit is confirmed, and blank
    /// entries may stand in it until they are dropped on sending.
    /// </summary>
    List<string> _currentAudiences = [];

    /// <summary>
    /// AddRow leaves the row closed, and EditAudience then opens it. It remembers "" as the old
    /// name, by which OnAudienceEdited knows a new entry.
    /// </summary>
    public void AddAudience() => AddRow("", editable: true).EditAudience();

    public void SetAudience() => SetAudienceAsync().Forget();

    public void OnAudienceEdited(string oldAudience, string newAudience)
    {
        // An empty old name appends; any other is replaced where it stands. With a, b, c, turning
        // b into x gives a, x, c, and turning b into "" gives a, c.
        var place = oldAudience == "" ? _currentAudiences.Count : _currentAudiences.IndexOf(oldAudience);
        // The old name isn't in the list, so there is nothing to replace or remove.
        if (place < 0)
            return;
        if (oldAudience != "")
            _currentAudiences.RemoveAt(place);
        if (newAudience != "" || oldAudience == "")
            _currentAudiences.Insert(place, newAudience);
    }

    protected override void OnStart()
    {
        // The ids are stored as one text with commas; empty pieces are dropped, so "12,,40" gives
        // two rows.
        var stored = Services.Get<ISorvelUserdata>().GetDataValue("audiencesIds");
        _currentAudiences = [.. stored.Split(',', StringSplitOptions.RemoveEmptyEntries)];
        // Stored audiences get no edit button. They can be deleted, but changing one means
        // deleting it and adding another.
        foreach (var audience in _currentAudiences)
            AddRow(audience, editable: false);
    }

    DebugAudiencesController AddRow(string audience, bool editable)
    {
        // Build returns the element function, and the second call builds the row under the
        // container.
        var row = DebugAudiencesController.Build()(audiencesContainer).GetComponent<DebugAudiencesController>()!;
        row.OnEdit += OnAudienceEdited;
        row.Fill(audience, editable);
        return row;
    }

    async Task SetAudienceAsync()
    {
        // Blank entries are left out here. If nothing remains, an empty text is sent.
        var audiences = string.Join(',', _currentAudiences.Where(static id => id != ""));
        // The containers are loaded again only after the server has accepted the audiences, since
        // what the store sells depends on them.
        if (await Developers.Call("Debug_SetUserAudiences", new AudienceRequest { audiences = audiences }))
            await Services.Get<ISorvelPurchasing>().LoadDefaultContainers();
    }
}

/// <summary>One audience's row: its field is open while it is edited.</summary>
public sealed class DebugAudiencesController : Component
{
    public Button editButton = null!;
    public Image editOnButton = null!, editOffButton = null!;
    public InputField inputField = null!;

    bool _isEditing;
    /// <summary>
    /// The text from when editing began. The list still knows the row by it until the edit is
    /// confirmed.
    /// </summary>
    string _oldAudience = "";

    public delegate void OnAudienceEdited(string oldAudience, string newAudience);

    /// <summary>Each row has its own, or the rows of an earlier panel would go on hearing it.</summary>
    public event OnAudienceEdited? OnEdit;

    public static Element Build() =>
        Kit.Area().Layout(height: Theme.TouchTarget).Named("audience").With<DebugAudiencesController>(static row => row.Transform.Build(
            Kit.TextField("audience").Fill(0, 0, 220, 0).Out<InputField>(field => row.inputField = field),
            Kit.RoundButton("cream", "glyphs/edit", row.EditAudience, 84).Named("edit").At(new(1, 0.5f), -150)
                .Out<Button>(button => row.editButton = button).Do(built =>
                {
                    // Takes the last image in the button for its pencil. This has to happen before
                    // the check mark is added on the next line, or the check mark would be the
                    // last one.
                    row.editOffButton = built.GetComponentsInChildren<Image>(includeInactive: true)[^1];
                    row.editOnButton = Kit.Icon("glyphs/check", 42, Theme.Mint)(built.Transform).GetComponent<Image>()!;
                }),
            Kit.RoundButton("coral", "glyphs/close", row.DeleteAudience, 84).Named("delete").At(new(1, 0.5f), -46)));

    /// <summary>
    /// Sets the row up without raising OnEdit, so filling in stored audiences doesn't change the
    /// list.
    /// </summary>
    public void Fill(string audience, bool editable)
    {
        _isEditing = false;
        inputField.Text = audience;
        inputField.Interactable = editable;
        editButton.SceneObject.SetActive(editable);
        ShowMode();
    }

    /// <summary>
    /// The same button opens and confirms: the first press remembers the text, the second reports
    /// old and new. An unchanged text is reported too, and keeps its place in the list.
    /// </summary>
    public void EditAudience()
    {
        _isEditing = !_isEditing;
        inputField.Interactable = _isEditing;
        ShowMode();
        if (_isEditing)
            _oldAudience = inputField.Text;
        else
            OnEdit?.Invoke(_oldAudience, inputField.Text);
    }

    public void DeleteAudience()
    {
        SceneObject.SetActive(false);
        // During an edit the field may hold a half-typed text that the list doesn't know, so the
        // remembered name is sent instead. The empty new name asks for removal.
        OnEdit?.Invoke(_isEditing ? _oldAudience : inputField.Text, "");
        Destroy(SceneObject);
    }

    /// <summary>
    /// Shows the check mark while editing and the pencil otherwise. It has to be called after each
    /// change of _isEditing.
    /// </summary>
    void ShowMode()
    {
        editOnButton.SceneObject.SetActive(_isEditing);
        editOffButton.SceneObject.SetActive(!_isEditing);
    }
}

/// <summary>Puts the developer into another group of an experiment. The game starts anew, so that it hears of it.</summary>
public sealed class ABTestController : Component
{
    /// <summary>
    /// Constants, as the patterns below need them. Active and Control are also sent as group names,
    /// while Other just stands for whatever is in the text field.
    /// </summary>
    const string Active = "active", Control = "control", Other = "other";

    public DropDown ExperimentList = null!;
    public Toggle control = null!, active = null!, other = null!;
    public InputField otherInputField = null!;

    string _currentExperiment = "";
    /// <summary>
    /// The group that Set sends. Toggles and text field both write it, and the latest change
    /// counts.
    /// </summary>
    string _currentValue = "";

    public void OnListValueChanged(int value) => SetExperimentValue(value);

    /// <summary>
    /// Active and control close the text field and are taken as they are; anything else opens it
    /// and takes its text.
    /// </summary>
    public void OnToggleValueChanged(string selection)
    {
        var isFree = selection is not (Active or Control);
        ToggleInputField(isFree);
        _currentValue = isFree ? otherInputField.Text : selection;
    }

    public void OnInputFieldDataChanged(string value) => _currentValue = value;

    public void ToggleInputField(bool enable) => otherInputField.Interactable = enable;

    public void Set() => SetAsync().Forget();

    protected override void OnStart()
    {
        foreach (var (toggle, group) in new[] { (active, Active), (control, Control), (other, Other) })
            toggle.OnValueChanged.AddListener(isOn =>
            {
                // Reacts to switching on alone. The toggle that goes off would otherwise put its
                // own group back as the choice.
                if (isOn)
                    OnToggleValueChanged(group);
            });
        otherInputField.OnValueChanged.AddListener(OnInputFieldDataChanged);
        ExperimentList.ValueChanged += OnListValueChanged;
        ExperimentList.SetOptions(ServiceLocator.AbTests.Keys);
        // Comes after the listeners are added, so that the first experiment's group reaches
        // _currentValue through them.
        SetExperimentValue(0);
    }

    void SetExperimentValue(int index)
    {
        // A place outside the list falls back to the first experiment, and an empty list to "",
        // which ends the method before the lookup.
        _currentExperiment = ExperimentList.Options.ElementAtOrDefault(index) ?? ExperimentList.Options.FirstOrDefault() ?? "";
        if (_currentExperiment == "")
            return;
        var group = ServiceLocator.AbTests[_currentExperiment];
        // The text goes in before the toggle is switched on, so that OnToggleValueChanged finds it
        // there. For a group "blue" the field shows "blue", "other" goes on, and "blue" becomes
        // the value.
        if (group is not (Active or Control))
            otherInputField.Text = group;
        (group switch { Active => active, Control => control, _ => other }).IsOn = true;
    }

    async Task SetAsync()
    {
        // The restart is queued only if the call succeeds; otherwise the panel stays open with the
        // choice as it was.
        if (await Developers.Call(
            "Debug_SetExperimentGroup", new ExperimentRequest { experimentName = _currentExperiment, groupName = _currentValue }))
            ServiceLocator.NavigationSystem.EnqueueNavigation(AppRestart.SceneName);
    }
}
