using Ostrel.Initializer;
using Ostrel.Service;
using static Ostrel.Service.RateNotificationCenter;

namespace Ostrel;

// The question for a rating. Whoever likes the program is led to its page in the store, whoever doesn't may write to us.
public partial class AlertManager
{
    private const string RateType = "Rate";
    private const string ValuePlaceholder = "%{RT_VALUE}";

    private static RateNotificationCenter? _rateCenter;

    private bool _waitRateFeedback;

    static AlertManager() => Engine.OnReset(() =>
    {
        _rateCenter?.Dispose();
        _rateCenter = null;
    });

    /// <summary>The rules by which the user is asked. Each that is made counts as a launch, so there is one.</summary>
    public static RateNotificationCenter RateCenter => _rateCenter ??= new(ServiceInitializer.Instance<ConfigInitializer>()?.ConfigDataProvider);

    public Template? RateTemplate { get; set; }

    /// <summary>The dialog with the stars.</summary>
    public Rate? RateView { get; private set; }

    // From the last star but one on.
    private int LeastLiked => RateView is { Stars.Length: > 2 and var count } ? count - 1 : RateView?.Stars.Length ?? 0;

    /// <summary>Asks whether the user would like to rate the program.</summary>
    public bool ShowRate() => ShowAlert(RateType, Named("COMMON_RATE_TITLE"), Named("COMMON_RATE_MESSAGE"), Localization.Localize("COMMON_OK", Common),
        Localization.Localize("COMMON_NO_THANKS", Common), action =>
        {
            if (action == Alert.ButtonOk)
                RateResult();
            else if (action == Alert.ButtonCancel)
                RateResultWithValue(0);
        });

    /// <summary>Asks for stars.</summary>
    /// <param name="onSubmit">Takes what the user thinks; <see cref="UserActionType.Ignore"/> when he doesn't say.</param>
    public bool ShowRate(string? title, string? text, string? submitTitle, string? cancelTitle, Action<UserActionType>? onSubmit) =>
        ShowRate(title, text, submitTitle, cancelTitle, (int value) => onSubmit?.Invoke(value == 0 ? UserActionType.Ignore
            : value >= LeastLiked ? UserActionType.Like : UserActionType.Feedback));

    /// <inheritdoc cref="ShowRate(string?, string?, string?, string?, Action{UserActionType}?)"/>
    /// <param name="onSubmit">Takes the number of stars, 0 when the user doesn't say.</param>
    public bool ShowRate(string? title, string? text, string? submitTitle, string? cancelTitle, Action<int>? onSubmit)
    {
        if (IsAlertOpened)
            return false;
        if (RateView is not { } alert)
        {
            Log.Error("Can't show rate");
            return false;
        }
        alert.Type = RateType;
        alert.Title = title;
        alert.Text = text;
        alert.CancelTitle = cancelTitle;
        alert.OkTitle = submitTitle;
        Show(alert, action => onSubmit?.Invoke(action == Alert.ButtonOk ? alert.Value : 0));
        return true;
    }

    public void RateResult()
    {
        LogRate("Ok");
        Praise();
    }

    /// <param name="rating">Stars, of five; anything else is no answer.</param>
    /// <param name="filtering">Whoever gives few of them writes a letter; the rules may say otherwise.</param>
    public void RateResultWithValue(int rating, bool filtering = true)
    {
        Log.Info($"RateResultWithValue: {rating}");
        LogRate(rating == 0 ? "Cancel" : "Ok");
        if (rating is 4 or 5)
            Praise();
        else if (rating is not (1 or 2 or 3))
            RateCenter.ChangeState(UserActionType.Ignore);
        else if ((RateCenter.FilteringEnabled ?? filtering) && Sharing.SupportAddress.Length > 0)
            WriteLetter($"{rating}/5");
        else
        {
            Market.OpenMarket(Versions.BundleId);
            RateCenter.ChangeState(UserActionType.NoFeedback);
        }
    }

    private static string Named(string key) => ProductNameIdentifier.ReplaceAppName(Localization.Localize(key, Common));

    private static void LogRate(string source) => Analytics.LogEvent(RateType, "Click", new Dictionary<string, string?> { ["Source"] = source });

    private static void Praise()
    {
        Market.OpenMarketToRate(Versions.BundleId);
        RateCenter.ChangeState(UserActionType.Like);
    }

    /// <summary>True when the rules want the question here. Without a page on which to rate nobody is asked.</summary>
    private bool TryShowRate(string? id) =>
        id != null && !IsAlertOpened && Market.HasPage(Versions.BundleId) && RateCenter.TryShow(id, () => ShowRate());

    private void WriteLetter(string value)
    {
        string Text(string key) => Named(key).Replace(ValuePlaceholder, value, StringComparison.Ordinal);

        if (!_waitRateFeedback)
            Sharing.Instance.SharingFinished += HandleOnSharingFinished;
        _waitRateFeedback = true;
        Sharing.Instance.ShareEmail($"{Text("COMMON_RATE_MAIL_BODY")}\n\n\n{Device.GetDeviceDescription()}", null, Text("COMMON_RATE_MAIL_SUBJECT"),
            Sharing.SupportAddress);
    }

    private void HandleOnSharingFinished(SharingMode mode, SharingResult result)
    {
        if (mode != SharingMode.Email)
            return;
        StopWaiting();
        RateCenter.ChangeState(result == SharingResult.Success ? UserActionType.Feedback : UserActionType.NoFeedback);
    }

    private void StopWaiting()
    {
        if (_waitRateFeedback)
            Sharing.Instance.SharingFinished -= HandleOnSharingFinished;
        _waitRateFeedback = false;
    }
}
