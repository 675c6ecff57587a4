namespace Ostrel.NoctovaPro;

/// <summary>What opens dialogs. A screen looks up the role that it needs; while a dialog is open, no other one opens.</summary>
public interface IBaseAlertController;
