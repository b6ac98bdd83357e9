/*
 * Declares the delegate types for plain, one-value, progress and error callbacks, and the reasons
 * that a hotfix error callback receives.
 */
namespace Client;

public delegate void EVENT_VOID();

public delegate void EVENT_ELEMENT(object? value);

/// <param name="progress">0 to 1.</param>
/// <param name="speed">Bytes a second.</param>
public delegate void EVENT_ELEMENT_ASSETS_PROGRESS(float progress, float speed, long hasSize, long totalSize);

public delegate void EVENT_ELEMENT_ASSETS_ERROR(int error);

public delegate void EVENT_ELEMENT_HOTFIX_PROGRESS(float progress, float speed, long hasSize, long totalSize);

public delegate void EVENT_ELEMENT_HOTFIX_ERROR(HotfixError error);

/// <summary>
/// Numbered from 0 in this order, so ApplyError is also the default value and inserting a member
/// shifts those after it.
/// </summary>
public enum HotfixError
{
    ApplyError,
    ApplyResultDecodeError,
    HotfixDataError,
    HotfixBigUrlError,
}
