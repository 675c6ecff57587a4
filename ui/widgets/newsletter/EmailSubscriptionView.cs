/*
 * Runs the newsletter form through its steps: entry, waiting, and then either a confirmation or an
 * error with a retry. Init starts at the empty form, Press sends the fields or returns from an
 * error, and OnResponseReceived shows the outcome and reports it. Show switches the dialog's parts
 * for each step. OnCreate has to run before Init, because Show works with the controls that are
 * kept there.
 */
using Ostrel.Service;
using Ostrel.Service.Core;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The form for the newsletter: a dialog's box with three fields, and in their place what the server says.</summary>
/// <remarks>Each showing begins with <see cref="Init"/>, and only what was sent since then is answered.</remarks>
public class EmailSubscriptionView : Alert
{
    private const string Table = "common";
    private const string Prefix = "COMMON_EMAIL_SUBSCRIPTION_";

    private EmailSubscriptionProvider? _subscriptionProvider;
    /// <summary>
    /// Decides what the confirm button does: in Entry it sends, in Retry it brings back the empty
    /// form. It is still Entry during the wait, when the disabled button keeps a second request
    /// from going out.
    /// </summary>
    private SubscriptionState _state;
    private Control? _fields;
    private Button? _confirmButton;

    private enum SubscriptionState { Entry, Retry }

    // The fields; a template may lack any.
    public EditText? Email { get; set; }
    public EditText? FirstName { get; set; }
    public EditText? LastName { get; set; }

    /// <summary>Takes the outcome.</summary>
    public Action<bool>? SubscriptionComplition { get; set; }

    /// <summary>Shows the empty form.</summary>
    /// <param name="states">By these the server is asked.</param>
    public void Init(IServiceStates states)
    {
        // Whoever closed the form while it waited may send another address: the late answer isn't meant for that one.
        _subscriptionProvider?.ResponseReceived -= OnResponseReceived;
        _subscriptionProvider = new(states);
        _subscriptionProvider.ResponseReceived += OnResponseReceived;
        EntryWindow();
    }

    /// <summary>
    /// The content and the button are kept in fields first, because Show sets the dialog's own
    /// references to null and needs these to put them back.
    /// </summary>
    protected override void OnCreate()
    {
        (_fields, _confirmButton) = (ContentControl, OkButton);
        base.OnCreate();
        _confirmButton?.OnButtonClick = _ => Press();
        foreach (var (field, key) in (ReadOnlySpan<(EditText?, string)>)[(Email, "EMAIL"), (FirstName, "FIRST_NAME"), (LastName, "LAST_NAME")])
        {
            if (field == null)
                continue;
            field.GetChild<SpriteText>("PlaceHolder")?.Text = Localize(key + "_PLACEHOLDER");
            field.ReturnKey = EditText.ReturnKeyType.Done;
            field.OnReturn = _ =>
            {
                // Return counts only while the button is enabled, so it can't send an address that
                // failed the check.
                if (_confirmButton is ButtonDisabled { Enabled: true })
                    Press();
                return true;
            };
        }
        // The button follows the text at each change, but only in Entry: after an error it must
        // stay enabled for the retry.
        Email?.OnTextChanged = (_, text) => EnableConfirmButton(_state == SubscriptionState.Entry && EmailSubscriptionProvider.IsEmailCorrect(text));
    }

    protected override void OnDestroy()
    {
        // An answer that comes after the form is gone then finds no handler here.
        _subscriptionProvider?.ResponseReceived -= OnResponseReceived;
        base.OnDestroy();
    }

    protected static string Localize(string key) => Localization.Localize(Prefix + key, Table);

    private void EntryWindow()
    {
        _state = SubscriptionState.Entry;
        foreach (var field in (ReadOnlySpan<EditText?>)[Email, FirstName, LastName])
            field?.Text = "";
        Show(Localize("DESCRIPTION"), hasFields: true, hasButton: true);
        OkTitle = Localize("BUTTON_CONFIRM");
        // Stands last, after the fields were emptied: the button waits for a correct address.
        EnableConfirmButton(false);
    }

    private void Press()
    {
        if (_state == SubscriptionState.Retry)
        {
            EntryWindow();
            return;
        }
        // A field that the template lacks is sent as an empty text, like one left blank.
        var (email, firstName, lastName) = (Typed(Email), Typed(FirstName), Typed(LastName));
        Show(Localize("WAIT"), hasFields: false, hasButton: true);
        EnableConfirmButton(false);
        _subscriptionProvider?.Subscribe(email, firstName, lastName);

        static string Typed(EditText? field) => field?.Text.Trim() ?? "";
    }

    private void OnResponseReceived(EmailSubscriptionProvider.Status status, string? message)
    {
        var isConfirmed = status == EmailSubscriptionProvider.Status.Confirmed;
        // Any status but Confirmed leads to Retry, so the next press clears the form instead of
        // sending.
        _state = isConfirmed ? SubscriptionState.Entry : SubscriptionState.Retry;
        // The server's own words come first. Without them a confirmation has its fixed text, null
        // counts as no answer, and an empty message gives the default error.
        Show(!string.IsNullOrEmpty(message) ? message : Localize(isConfirmed ? "CONFIRMED" : message == null ? "NO_ANSWER" : "DEFAULT_ERROR_MESSAGE"),
            hasFields: false, hasButton: !isConfirmed);
        OkTitle = Localize("BUTTON_RETRY");
        EnableConfirmButton(!isConfirmed);
        // Called after each answer, so a failed try followed by a good one reports false and then
        // true.
        SubscriptionComplition?.Invoke(isConfirmed);
    }

    /// <summary>
    /// Sets both what is visible and what the dialog holds as its content and button. A part that
    /// is hidden is also taken from the dialog, and comes back from the kept fields.
    /// </summary>
    private void Show(string text, bool hasFields, bool hasButton)
    {
        _fields?.SetActive(hasFields);
        ContentControl = hasFields ? _fields : null;
        _confirmButton?.SetActive(hasButton);
        OkButton = hasButton ? _confirmButton : null;

        // Alone it stands in the middle.
        if (!hasButton)
            CancelButton?.Anchor = [BOTH_SIDE, MIN_SIDE];
        else if (CancelButton is { } close)
            (close.BorderMin, close.BorderMax) = (default, default);
        Text = text;
    }

    /// <summary>
    /// Has no effect on a button that isn't a ButtonDisabled, or when there is none.
    /// </summary>
    private void EnableConfirmButton(bool enable) => (_confirmButton as ButtonDisabled)?.Enabled = enable;
}
