/*
 * Says at which side a text stands; HrefAnalyzer shifts its link buttons accordingly.
 */
namespace Ostrel;

public enum HorizontalAlignment { Left, Center, Right }
