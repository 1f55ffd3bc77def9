package com.orvel.utility;

public final class BillingManager {
    /** The store's answer to a purchase; 0 is success. */
    public static native void CallPurchaseResponse(int code, String text, String product, String second, String third);
}
