#pragma once

#include "engine/Value.h"

#include <map>
#include <string>

// Values of an entity by number. Integers and floats can also have an old value, which is set separately.
class Property {
public:
	int GetIntProperty(int iPropID, int iDef) const { return Get(mIntPropertyDic, iPropID, iDef); }
	int GetIntOldProperty(int iPropID, int iDef) const { return Get(mOldIntPropertyDic, iPropID, iDef); }
	float GetFloatProperty(int iPropID, float fDef) const { return Get(mFloatPropertyDic, iPropID, fDef); }
	float GetFloatOldProperty(int iPropID, float fDef) const { return Get(mOldFloatPropertyDic, iPropID, fDef); }
	std::string GetStringProperty(int iPropID, const std::string &strDef) const
	{
		return Get(mStringPropertyDic, iPropID, strDef);
	}
	Value GetObjectProperty(int iPropID, const Value &defObj) const { return Get(mObjectPropertyDic, iPropID, defObj); }

	void SetIntProperty(int iPropID, int iValue) { mIntPropertyDic[iPropID] = iValue; }
	void SetIntOldProperty(int iPropID, int iValue) { mOldIntPropertyDic[iPropID] = iValue; }
	void SetFloatProperty(int iPropID, float fValue) { mFloatPropertyDic[iPropID] = fValue; }
	void SetFloatOldProperty(int iPropID, float fValue) { mOldFloatPropertyDic[iPropID] = fValue; }
	void SetStringProperty(int iPropID, const std::string &strValue) { mStringPropertyDic[iPropID] = strValue; }
	void SetObjectProperty(int iPropID, const Value &value) { mObjectPropertyDic[iPropID] = value; }

	// Adds the values of another entity that are missing here.
	void UnionProperty(const Property &other)
	{
		mIntPropertyDic.insert(other.mIntPropertyDic.begin(), other.mIntPropertyDic.end());
		mOldIntPropertyDic.insert(other.mOldIntPropertyDic.begin(), other.mOldIntPropertyDic.end());
		mFloatPropertyDic.insert(other.mFloatPropertyDic.begin(), other.mFloatPropertyDic.end());
		mOldFloatPropertyDic.insert(other.mOldFloatPropertyDic.begin(), other.mOldFloatPropertyDic.end());
		mStringPropertyDic.insert(other.mStringPropertyDic.begin(), other.mStringPropertyDic.end());
		mObjectPropertyDic.insert(other.mObjectPropertyDic.begin(), other.mObjectPropertyDic.end());
	}
	void Clear() { *this = {}; }

private:
	template <class T>
	static T Get(const std::map<int, T> &values, int key, const T &otherwise)
	{
		const auto place = values.find(key);
		return place == values.end() ? otherwise : place->second;
	}

	std::map<int, int> mIntPropertyDic, mOldIntPropertyDic;
	std::map<int, float> mFloatPropertyDic, mOldFloatPropertyDic;
	std::map<int, std::string> mStringPropertyDic;
	std::map<int, Value> mObjectPropertyDic;
};
