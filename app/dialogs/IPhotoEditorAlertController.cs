/*
 * Declares the photo editor's questions and notices, whose outcome goes to a completion handler
 * that may be null.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Dialogs of the photo editor.</summary>
public interface IPhotoEditorAlertController : IBaseAlertController
{
    void DeletePhoto(AlertCompletionHandler? completion);
    void DiscardChanges(AlertCompletionHandler? completion);
    void AiMaskLoadingFailed(AlertCompletionHandler? completion);
}
