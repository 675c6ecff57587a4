namespace Ostrel.NoctovaPro;

/// <summary>Asks for consent to the terms and the privacy policy.</summary>
public interface IPolicyAlertController : IBaseAlertController
{
    void PrivacyPolicyAlert(AlertCompletionHandler completion);
}
